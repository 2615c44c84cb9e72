namespace KXFrameWork.Rpc;

/// <summary>Where a call is written in readable form while it is packed.</summary>
/// <param name="sw">Gets it as YAML.</param>
/// <param name="inArray">As an item of a list, so that the writer can take many calls.</param>
/// <param name="needCallInfoReadable">Keeps it in <see cref="Cir"/>.</param>
/// <param name="needString">Keeps its YAML in <see cref="Yaml"/>.</param>
/// <param name="yamlInArray">That, too, as an item of a list.</param>
public sealed class CallInfoReadableConfig(
    TextWriter? sw, bool inArray, bool needCallInfoReadable, bool needString, bool yamlInArray)
{
    public CallInfoReadableConfig(TextWriter sw) : this(sw, true, false, false, false) { }

    public TextWriter? SW => sw;
    public bool InArray => inArray;
    public bool NeedCallInfoReadable => needCallInfoReadable;
    public bool NeedString => needString;
    public bool YamlInArray => yamlInArray;

    public string? Yaml { get; set; }
    public CallInfoReadable? Cir { get; set; }

    /// <summary>The call, from its YAML if there is nothing else.</summary>
    public CallInfoReadable? SmartCir =>
        Cir ?? (Yaml is null ? null : YamlInArray ? YamlTool.FromYaml<CallInfoReadable[]>(Yaml)![0] : YamlTool.FromYaml<CallInfoReadable>(Yaml));

    public static CallInfoReadableConfig SWInArrayOnly(TextWriter sw) => new(sw);
    public static CallInfoReadableConfig SingleYaml() => new(null, false, false, true, false);
    public static CallInfoReadableConfig YamlItem() => new(null, false, false, true, true);
    public static CallInfoReadableConfig CirOnly() => new(null, false, true, false, false);
}
