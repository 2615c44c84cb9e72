using System.Reflection;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The logging stack: lines go to the console, to a file for each start, and where its configuration says.</summary>
public sealed class XmlLogALiLogAdapter : AbsDynamicLinkLibrary<XmlLogALiLogAdapter>
{
    public static void Link()
    {
        if (Linked("XmlLogALiLogAdapter"))
            return;
        Solo<IXmlLogConfigFileHelper, XmlLogConfigFileHelperImpl>.Bind();
        OrderedManualBootLoader.Add(
            typeof(KXLogManagerBinder), 1024, nameof(KXLogManagerBinder),
            KXLogManagerBinder.Enable_DoInBootLoader, KXLogManagerBinder.DoInBootLoader);
    }
}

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

/// <summary>Asks the application, or does with the temp folder in a program that has none.</summary>
public sealed class XmlLogCoreContextImpl : IXmlLogCoreContext
{
    private static IKXApplication? Application => Solo<IKXApplication>.One;

    public Assembly[] ScanAssemblies => [typeof(XmlLogCoreContextImpl).Assembly];
    public bool IsEditor => Application?.IsEditor ?? PlatformAware.IsEditor;
    public string dataPath => Application?.DataPath ?? AppContext.BaseDirectory;
    public string XmlLogFolder => Application?.XmlLogFolder ?? PlatformAware.InTemp("Persistent").Sub("XmlLog");
    public int platform => Application?.Platform ?? (int?)PlatformAware.TargetPlatform ?? -1;
    public int AppRunCount => Application?.AppRunCount ?? 0;
}

public sealed class XmlLogConfigFileHelperImpl : SingletonI<XmlLogConfigFileHelperImpl, IXmlLogConfigFileHelper>, IXmlLogConfigFileHelper
{
    public bool EnableInnerLog { get; } = KXRuntimeOptions.Has("Log_XmlLogInner", false);
    public object ConfigFileRWSyncObj => XmlLogConfigFile.ConfigFileRWSyncObj;
    public string DefaultXmlLogConfig => XmlLogConfigFile.DefaultXmlLogConfig;
    public string ConfigFile => XmlLogConfigFile.ConfigFile;
    public string? CurrentConfigText => XmlLogConfigFile.CurrentConfigText;
    public string? CurrentConfigSource => XmlLogConfigFile.CurrentConfigSource;
    public string LogPath => XmlLogConfigFile.Folder;
    public bool XmlLogDisabled => KXRuntimeOptions.Has("Log_XmlLog_Disabled", false);
    public void ForceShutDown() => KXLogManagerBinder.InstantShutDownWhenAppExit();
}
