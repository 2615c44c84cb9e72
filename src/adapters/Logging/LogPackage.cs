using NLog;
using NLog.Config;

namespace KXFrameWork.Common;

/// <summary>Sets up the logging package from the configuration of the program.</summary>
internal static class LogPackage
{
    public static LogFactory Start()
    {
        var factory = new LogFactory();
        factory.Setup().SetupExtensions(static extensions =>
        {
            foreach (var assembly in XmlLogCoreContext.TheOne.ScanAssemblies)
                extensions.RegisterAssembly(assembly);
        });
        try
        {
            Configure(factory, XmlLogConfigFile.GetConfigText());
        }
        catch (Exception e)
        {
            Mini.Error(e, "日志配置无效，使用内置的配置");
            Configure(factory, PlatformAware.EngineContext ? XmlLogConfigFile.DefaultXmlLogConfig : XmlLogConfigFile.DefaultXmlLogConfigFake);
        }
        return factory;
    }

    private static void Configure(LogFactory factory, string xmllog)
    {
        var configuration = XmlLoggingConfiguration.CreateFromXmlString(XmlLogTranslator.Translate(xmllog), factory);
        CountedLayout.PutAround(configuration.AllTargets);
        LogFileLayout.PutAround(configuration.AllTargets);
        factory.Configuration = configuration;
    }
}
