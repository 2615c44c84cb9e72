using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace KXFrameWork.Common;

/// <summary>
/// Writes a log configuration as the logging package reads it. Only clocks, targets and rules pass, and of those only the kinds that
/// are known here: a configuration can come from a server, and the package has others that run code or read files and secrets.
/// </summary>
internal static partial class XmlLogTranslator
{
    private static readonly HashSet<string> targetTypes = new(StringComparer.OrdinalIgnoreCase)
    {
        "File", "EngineConsole", "ColoredConsole", "AliCloud", "Null",
    };

    private static readonly HashSet<string> placeholders = new(StringComparer.OrdinalIgnoreCase)
    {
        "log_path_mw", "appstarttime_mw", "appruncount", "framecount_mw",
        "date", "longdate", "shortdate", "time", "ticks", "level", "logger", "message", "exception", "onexception",
        "threadid", "threadname", "processid", "counter", "sequenceid", "callsite", "stacktrace", "newline",
        "pad", "uppercase", "lowercase", "trim-whitespace", "replace-newlines", "when", "whenEmpty",
    };

    public static string Translate(string xmllog)
    {
        var root = XElement.Parse(xmllog);
        Mini.ThrowIfFalse(root.Name.LocalName == "xmllog", "日志配置的根节点是[{0}]", root.Name);
        foreach (var text in root.Descendants().Attributes().Select(static one => one.Value))
            foreach (Match one in Placeholder().Matches(text))
                Mini.ThrowIfFalse(placeholders.Contains(one.Groups[1].Value), "日志配置不支持[{0}]", one.Value);
        var async = (bool?)root.Element("targets")?.Attribute("async") ?? false;
        return new XElement("nlog",
            new XAttribute("throwExceptions", (bool?)root.Attribute("assertException") ?? false),
            root.Elements("time"),
            new XElement("targets", root.Elements("targets").Elements("target").Select(one => Target(one, async))),
            new XElement("rules", root.Elements("rules").Elements("logger").Select(Rule))).ToString();
    }

    [GeneratedRegex(@"\$\{([^:}]*)")]
    private static partial Regex Placeholder();

    private static XElement Target(XElement target, bool async)
    {
        var type = (string?)target.Attribute("type") ?? "";
        Mini.ThrowIfFalse(targetTypes.Contains(type), "日志配置不支持的目标[{0}]", type);
        var result = new XElement("target", target.Attributes().Select(one => one.Name.LocalName switch
        {
            "autoClear" => new XAttribute("deleteOldFileOnStartup", one.Value),
            "type" when type.Equals("File", StringComparison.OrdinalIgnoreCase) => new XAttribute("type", LogFileTarget.TypeName),
            _ => one,
        }));
        return async ? Wrap(BackgroundTarget.TypeName, Wrap(BackgroundRunTarget.TypeName, result)) : result;
    }

    /// <summary>The wrapper takes the name, by which the rules know the target.</summary>
    private static XElement Wrap(string type, XElement target)
    {
        var name = (string?)target.Attribute("name");
        target.SetAttributeValue("name", name + "_");
        return new("target", new XAttribute("name", name ?? ""), new XAttribute("type", type), target);
    }

    private static XElement Rule(XElement rule) =>
        new("logger", rule.Attributes().Where(one => one.Name != "namespace").Select(one => one.Name.LocalName switch
        {
            "target" => new XAttribute("writeTo", one.Value),
            // Nothing writes at the level of assertions.
            "levels" => new XAttribute("levels", one.Value.Split(',', StringSplitOptions.TrimEntries).Where(static level => level != "Assert").JoinByCommaC()),
            _ => one,
        }));
}
