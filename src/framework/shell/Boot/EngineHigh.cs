using KXFrameWork.Rpc;
using KXFrameWork.Rpc.SignalR;

namespace KXFrameWork.Dynamic;

/// <summary>The whole framework: a game's own link calls this one.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class EngineHigh : AbsDynamicLinkLibraryAutoBootable<EngineHigh>
{
    /// <summary>Links the libraries above this one: the setup link and the resources. The program names them.</summary>
    public static Action? LinkAbove { get; set; }

    public static void Link()
    {
        if (Linked("EngineHigh", Link))
            return;
        MLib.Link();
        MLib461.Link();
        ContainerLink.Link();
        FastJson.Link();
        XmlLogALiLogAdapter.Link();
        CrossPlatform.Link();
        EngineLow.Link();
        LinkAbove?.Invoke();
        ConfigTable.Link();
        SignalRClient.Link();
        KXRPC.Link();

        Solo<AbstractMemUtils>.Bind(OperatingSystem.IsAndroid() ? AndroidMemUtilsImpl.Instance
            : OperatingSystem.IsIOS() ? IOSMemUtils.Instance
            : OperatingSystem.IsLinux() ? LinuxMemUtils.Instance : WinMemUtils.Instance);
        Solo<IPlatformMsgManager, PlatformMsgManager>.Bind();
        Solo<IWinShell, WinShell>.Bind();
        Solo<IKXArrayPoolArgs, KXArrayPoolArgs>.Bind();
        Solo<IKnowPoolHolderType, KnowPoolHolderTypes>.Bind();
        Solo<IPBBoostAutoGenFinderCtrl, PBBoostAutoGenFinderCtrl>.Bind();
        Solo<IYamlTool, YamlToolImpl>.Bind();
        Solo<IRpcClientTestLocalSettings, LocalSettingsImpl>.Bind();
    }
}
