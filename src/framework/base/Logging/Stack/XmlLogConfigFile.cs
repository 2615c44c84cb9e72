using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Finds the configuration of the logging stack: a file in the log folder, else a text in the program's package, else
/// what is built in. A file that changes counts from the next start on.
/// </summary>
public static class XmlLogConfigFile
{
    private static readonly OneTimeRunHelper packageRead = new();

    /// <summary>Whoever reads or writes the file holds this lock.</summary>
    public static readonly object ConfigFileRWSyncObj = new();

    public static string Folder => Directory.CreateDirectory(XmlLogCoreContext.TheOne.XmlLogFolder).FullName;
    public static string ConfigFile => Folder.Sub("XmlLog.xml");

    public static string XmlLogKeyInResource =>
        PlatformAware.IsEditor ? "KXFrameWork/XmlLogDefaultInEditor" : "KXFrameWork/XmlLogDefault";

    /// <summary>What <see cref="GetFromResource"/> found.</summary>
    public static string? XmlLogInResourceCached { get; private set; }

    /// <summary>What the stack started with; null until then.</summary>
    public static string? CurrentConfigText { get; set; }

    /// <summary>"配置文件", "资源中的配置" or "内置的配置".</summary>
    public static string? CurrentConfigSource { get; set; }

    /// <summary>Built in, for an engine.</summary>
    public static string DefaultXmlLogConfig => BuiltIn("EngineLog.xml");

    /// <summary>Built in, for a console program.</summary>
    public static string DefaultXmlLogConfigFake => BuiltIn("ConsoleLog.xml");

    public static string GetConfigText() => CurrentConfigText = FromFile() ?? FromPackage() ?? FromProgram();

    /// <summary>For when the other can't be read.</summary>
    public static string GetBuiltInText() => CurrentConfigText = FromProgram();

    /// <summary>Null when the package has no such text. Read once, by the thread that boots.</summary>
    public static string? GetFromResource()
    {
        packageRead.TryRunOnce(() => XmlLogInResourceCached = PlatformImpl.Host.PackagedText(XmlLogKeyInResource));
        return XmlLogInResourceCached;
    }

    public static void Touch() => GetFromResource();

    private static string? FromFile()
    {
        lock (ConfigFileRWSyncObj)
        {
            var file = ConfigFile;
            return file.ExistsAsFile() ? Chosen("配置文件", $"来源于文件 [{file}]", file.ReadAllText()) : null;
        }
    }

    private static string? FromPackage() =>
        GetFromResource() is { } text ? Chosen("资源中的配置", $"来源于 Resource[{XmlLogKeyInResource}]", text) : null;

    private static string FromProgram() =>
        Chosen("内置的配置", "来源于 内置。", PlatformAware.EngineContext ? DefaultXmlLogConfig : DefaultXmlLogConfigFake);

    private static string Chosen(string source, string description, string text)
    {
        CurrentConfigSource = source;
        Mini.Info(XmlLogConfigFileHelper.EnableInnerLog, $"★★★ XL启动@{PlatformAware.ThreadName}，配置{description}");
        return text;
    }

    private static string BuiltIn(string name)
    {
        using var reader = new StreamReader(typeof(XmlLogConfigFile).Assembly.GetManifestResourceStream(name)!);
        return reader.ReadToEnd().ReplaceLineEndings("\r\n");
    }
}

public static class XmlLogConfigFileHelper
{
    /// <summary>The program does without the logging stack, on purpose or because it isn't linked.</summary>
    public static bool XmlLogDisabled => Solo<IXmlLogConfigFileHelper>.One is not { XmlLogDisabled: false };

    /// <inheritdoc cref="IXmlLogConfigFileHelper.EnableInnerLog"/>
    public static bool EnableInnerLog => Solo<IXmlLogConfigFileHelper>.One is { EnableInnerLog: true };
}
