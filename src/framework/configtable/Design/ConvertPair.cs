using System.Collections.ObjectModel;
using System.Xml.Serialization;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>A line of an index file: a workbook, and the reg file that tells how to read it.</summary>
[XmlType("convert")]
public sealed class ConvertPair
{
    /// <summary>Below the folder of reg files.</summary>
    [XmlAttribute("reg")] public string? Reg;

    /// <summary>Below the folder of workbooks.</summary>
    [XmlAttribute("from")] public string? From;

    [XmlAttribute("need_translate")] public bool NeedTrans;

    /// <summary>The XML file that the rows go to.</summary>
    public string To
    {
        get
        {
            var name = (From ?? "").Replace('/', '_').Replace('\\', '_');
            return (name.LastIndexOf('.') is >= 0 and var dot ? name[..dot] : name) + ".xml";
        }
    }

    public static List<ConvertPair> Load(string file) => XMLUtils.LoadList<ConvertPair>(file);

    public override string ToString() => $"[{From}] @[{Reg}]";
}

/// <summary>Which workbook becomes which XML file. Nothing may be blank, and no two may become the same.</summary>
public sealed class ConvertPairDict
{
    public ReadOnlyDictionary<string, string> Xls2XmlDict { get; }
    public ReadOnlyDictionary<string, string> Xml2XlsDict { get; }

    public ConvertPairDict(string indexFile) : this(ConvertPair.Load(indexFile), indexFile) { }

    /// <param name="title">Says in reports where the pairs come from.</param>
    public ConvertPairDict(IEnumerable<ConvertPair> pairs, string title)
    {
        Dictionary<string, string> xls2Xml = [], xml2Xls = [];
        foreach (var pair in pairs)
        {
            if (pair.From.InVisible() || pair.Reg.InVisible())
                throw new Exception($"索引 [{title}] 中存在空的元素");
            Add(xls2Xml, pair.From, pair.To, $"索引 [{title}] 中存在重复的XLS：[{pair.From}]");
            Add(xml2Xls, pair.To, pair.From, $"索引 [{title}] 中存在重复的XML：[{pair.To}]");
        }
        Xls2XmlDict = new(xls2Xml);
        Xml2XlsDict = new(xml2Xls);
    }

    private static void Add(Dictionary<string, string> dict, string key, string value, string repeated)
    {
        try
        {
            dict.Add(key, value);
        }
        catch (ArgumentException e)
        {
            throw new Exception(repeated, e);
        }
    }
}

/// <summary>A line of an include file: a workbook that the translation tools look at.</summary>
[XmlType("include")]
public sealed class WorkInclude
{
    [XmlAttribute("file")] public string? File;

    public static List<WorkInclude> Load(string file) => XMLUtils.LoadList<WorkInclude>(file);
}
