using System.Collections.ObjectModel;

namespace KXFrameWork.XLS2XML;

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
