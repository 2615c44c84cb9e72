using KXFrameWork.Component;

namespace Corvane.ResourceManager;

/// <summary>Lets developers go back to the shipped files of a game, from its next start on.</summary>
[KXService("ResourceManager")]
public static class HotPatchRPCService
{
    [KXRPC]
    public static string _KX_ClearAllHotPatchs() => ClearWithNextStart("ClearAllHotpatches", "删除所有热更文件，需要重启生效");

    [KXRPC]
    public static string ClearManualHotPatch() => ClearWithNextStart("ClearAllManualHotpatches", "删除所有手工热更文件，需要重启生效");

    private static string ClearWithNextStart(string option, string text)
    {
        KXRuntimeOptions.Set(option);
        MainThreadDispatcherHolder.Post(() => ScreenLabel.Instance.Show(text, Color.Red));
        return "success";
    }
}
