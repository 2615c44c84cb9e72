using System.Xml.Linq;

namespace KXFrameWork.Common;

/// <summary>
/// Writes a log configuration as the logging package reads it. Only clocks, targets and rules pass: a configuration can
/// come from a server, and the package knows elements that load code.
/// </summary>
internal static class XmlLogTranslator
{
    public static string Translate(string xmllog)
    {
        var root = XElement.Parse(xmllog);
        Mini.ThrowIfFalse(root.Name.LocalName == "xmllog", "日志配置的根节点是[{0}]", root.Name);
        var async = (bool?)root.Element("targets")?.Attribute("async") ?? false;
        return new XElement("nlog",
            new XAttribute("throwExceptions", (bool?)root.Attribute("assertException") ?? false),
            root.Elements("time"),
            new XElement("targets", root.Elements("targets").Elements("target").Select(one => Target(one, async))),
            new XElement("rules", root.Elements("rules").Elements("logger").Select(Rule))).ToString();
    }

    private static XElement Target(XElement target, bool async)
    {
        var result = new XElement("target", target.Attributes().Select(one => one.Name.LocalName switch
        {
            "autoClear" => new XAttribute("deleteOldFileOnStartup", one.Value),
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
