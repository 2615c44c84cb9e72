namespace KXFrameWork.Common;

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
