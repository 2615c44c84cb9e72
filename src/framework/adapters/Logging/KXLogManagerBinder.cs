namespace KXFrameWork.Common;

/// <summary>The boot step that makes loggers write to the logging stack. The stack itself starts with the first line.</summary>
[KXInitOnBoot(1024)]
public static class KXLogManagerBinder
{
    public static bool Enable_DoInBootLoader() => !XmlLogConfigFileHelper.XmlLogDisabled;

    [KXAutoInvokeMethod]
    public static void DoInBootLoader()
    {
        Solo<IXmlLogCoreContext>.Bind<XmlLogCoreContextImpl>();
        Solo<KXLogManager>.Bind(static () => KXLogManagerALogImpl.Instance, typeof(KXLogManagerALogImpl));
        Solo<IALiCloudLogSourceAgent>.Bind<EngineALiCloudLogSourceAgent>();
        XmlLogConfigFile.Touch();
    }

    /// <summary>Closes all files. Lines that come later are lost.</summary>
    public static void InstantShutDownWhenAppExit() => KXLogManagerALogImpl.Instance.Close();
}
