using System.Reflection;
using NLog;
using NLog.Config;

namespace KXFrameWork.Common;

/// <summary>Sets up the logging package from the configuration of the program.</summary>
internal static class LogPackage
{
    /// <summary>Like the game's own, but its lines go nowhere.</summary>
    private const string Nowhere = """
        <xmllog>
          <targets><target name="none" type="Null" formatMessage="True" layout="${date:format=HH\:mm\:ss.fff} @T${pad:padCharacter=0:padding=3:inner=${threadid}} ${pad:padding=-12:inner=${logger}} ${message} ${exception:format=toString}" /></targets>
          <rules><logger name="*" target="none" levels="Fatal, Error, Warn, Info" /></rules>
        </xmllog>
        """;

    public static LogFactory Start()
    {
        const string Invalid = "日志配置无效，使用内置的配置";
        var factory = Create(XmlLogCoreContext.TheOne.ScanAssemblies);
        try
        {
            Configure(factory, XmlLogConfigFile.GetConfigText());
        }
        catch (Exception e)
        {
            Mini.Error(e, Invalid);
            Configure(factory, XmlLogConfigFile.GetBuiltInText());
            factory.GetLogger<NamedLog>("XmlLog").Write(KXLogLevel.Error, e, Invalid, []);
        }
        return factory;
    }

    /// <summary>The first package and its first line take long: another thread may have the time for them.</summary>
    public static void WarmUp()
    {
        using var factory = Create(typeof(LogPackage).Assembly);
        factory.Configuration = XmlLoggingConfiguration.CreateFromXmlString(XmlLogTranslator.Translate(Nowhere), factory);
        factory.GetLogger<NamedLog>(nameof(WarmUp)).Write(KXLogLevel.Info, null, "", []);
    }

    private static LogFactory Create(params Assembly[] scanned)
    {
        var factory = new LogFactory();
        factory.Setup().SetupExtensions(extensions =>
        {
            foreach (var assembly in scanned)
                extensions.RegisterAssembly(assembly);
        });
        return factory;
    }

    private static void Configure(LogFactory factory, string xmllog)
    {
        var configuration = XmlLoggingConfiguration.CreateFromXmlString(XmlLogTranslator.Translate(xmllog), factory);
        CountedLayout.PutAround(configuration.AllTargets);
        factory.Configuration = configuration;
    }
}
