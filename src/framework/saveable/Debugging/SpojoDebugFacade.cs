using KXFrameWork.SPojo.TestCase;
using MLib.Files;

namespace KXFrameWork.Component;

/// <summary>Starts the log of loaded and submitted data, for developers who ask for it with an option or a file.</summary>
[KXInitOnBoot(1054), KXExcludeFromScan]
public static class SpojoDebugFacade
{
    public static readonly string RuntimeDataLogTagFile = (PlatformAware.ProjectRoot ?? "").Sub("/data/KXConfigTable/runtimedatalog");

    public static bool Enable_ColdBind() => KXRuntimeOptions.Has("SPojoDebug") || RuntimeDataLogTagFile.ExistsAsFile();

    public static void ColdBind()
    {
        Mini.Info("★★★★★★★★启动RuntimeDataLog★★★★★★★★");
        RunTimeDataDetailLog.Init(PlatformAware.InTemp("RuntimeData"), enabled: true);
    }
}
