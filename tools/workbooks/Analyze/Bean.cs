using System.Text;
using System.Xml;
using MLib.Files;

namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>An element of an XML bean file, with what it took from a row.</summary>
/// <param name="parent">Holds it in a collection.</param>
public sealed class Bean(string name, Bean? parent, SheetRow row)
{
    /// <summary>Collections without a name need a key all the same, which is never written.</summary>
    private const string hidden = "_null";

    private static readonly XmlWriterSettings settings = new() { Indent = true, Encoding = new UTF8Encoding(false) };

    private readonly OrderedDictionary<string, BeanText> attributes = [];
    private readonly OrderedDictionary<string, List<Bean>> members = [];

    /// <summary>Names of beans that stand in this one, or beside it, without a collection around them.</summary>
    private readonly OrderedDictionary<string, bool> noNameFields = [];
    private readonly OrderedDictionary<string, bool> clearFields = [];

    public string Name => name;
    public Bean? Parent => parent;
    public SheetRow Row => row;
    public IReadOnlyDictionary<string, BeanText> Attributes => attributes;
    public IEnumerable<string> ClearFields => clearFields.Keys;
    public IEnumerable<string> NoNameFields => noNameFields.Keys;

    /// <summary>A collection without a name has null.</summary>
    public IEnumerable<(string? Name, List<Bean> Items)> Collections =>
        members.Select(static one => (one.Key.StartsWithG(hidden) ? null : one.Key, one.Value));

    public void Add(string attribute, string? value, string? column = null) => attributes.Add(attribute, new(value, column));

    public void Clear(string member) => clearFields.TryAdd(member, true);

    /// <summary>Collections of one name become one.</summary>
    public void AppendToCollection(string? collection, List<Bean>? items)
    {
        if (collection.Visible())
        {
            if (!members.TryGetValue(collection, out var all))
                members.Add(collection, all = []);
            all.AddRange(items ?? []);
        }
        else if (items is [var first, ..])
        {
            members.Add(hidden + members.Count, [.. items]);
            parent?.noNameFields.TryAdd(name, true);
            noNameFields.TryAdd(first.Name, true);
        }
    }

    /// <summary>Says in the bean which members it changes and which it clears, for a bean of a hot-fix workbook.</summary>
    public void CreateHotFixFields(BeanContext context)
    {
        foreach (var (attribute, _) in attributes.Where(one => one.Value.Value == context.ClearTag).ToList())
        {
            attributes.Remove(attribute);
            Clear(attribute);
        }
        if (attributes.Count > 0)
            Add("_KXFrameWork_Inner_HotFixFields", noNameFields.Keys.Concat(members.Keys).Concat(attributes.Keys)
                .Where(field => !field.StartsWithG(hidden) && !clearFields.ContainsKey(field)).JoinC("/"));
        if (clearFields.Count > 0)
            Add("_KXFrameWork_Inner_ClearFields", clearFields.Keys.JoinC("/"));
        Add("_KXFrameWork_Inner_HotFix", "1");
    }

    public void ExportXML(XmlWriter writer)
    {
        writer.WriteStartElement(name);
        foreach (var (attribute, text) in attributes)
            if (text.Value is not null)
                writer.WriteAttributeString(attribute, text.Value);
        foreach (var (collection, items) in members)
        {
            var named = !collection.StartsWithG(hidden);
            if (named && clearFields.ContainsKey(collection))
                continue;
            if (named)
                writer.WriteStartElement(collection);
            if (items is [var first, ..] && !clearFields.ContainsKey(first.Name))
                foreach (var item in items)
                    item.ExportXML(writer);
            if (named)
                writer.WriteEndElement();
        }
        writer.WriteEndElement();
    }

    /// <summary>A failure leaves the file as it was.</summary>
    public static void SaveMultiAsXMLFile(IEnumerable<Bean> beans, string xmlFile) => xmlFile.ReplaceBy(stream =>
    {
        using var writer = XmlWriter.Create(stream, settings);
        writer.WriteStartElement("root");
        foreach (var bean in beans)
            bean.ExportXML(writer);
        writer.WriteEndElement();
    });
}

/// <summary>The value of an attribute; null isn't written.</summary>
/// <param name="Column">Where it was read, if it was.</param>
public readonly record struct BeanText(string? Value, string? Column);
