using System.Text;
using System.Xml;
using System.Xml.Serialization;

namespace MLib.Files;

/// <summary>Objects as XML that people read, and files with a list of them.</summary>
public static class XMLUtils
{
    public const string XMLHeader = "<?xml version=\"1.0\"?>\r\n<root xmlns:xsd=\"http://www.w3.org/2001/XMLSchema\""
        + " xmlns:xsi=\"http://www.w3.org/2001/XMLSchema-instance\">";

    public const string XMLFooter = "</root>";

    private static readonly Dictionary<Type, XmlSerializer> serializers = [];
    private static readonly XmlWriterSettings settings = new() { OmitXmlDeclaration = true, Indent = true, IndentChars = "\t" };

    /// <summary>Keeps declarations of namespaces out of the elements.</summary>
    private static readonly XmlSerializerNamespaces noNamespaces = new([XmlQualifiedName.Empty]);

    /// <summary>Shared, since making one costs a lot.</summary>
    public static XmlSerializer GetXmlSerializer(Type type)
    {
        lock (serializers)
            return serializers.GetOrAdd(type, static type => new XmlSerializer(type));
    }

    public static XmlSerializer GetXmlSerializer<T>() => GetXmlSerializer(typeof(T));

    public static string SerializeXML<T>(T obj) => Write(typeof(T), obj, settings);

    /// <summary>The error of a text that is no such object tells the text.</summary>
    public static T? DeserializeXML<T>(string xmlObj)
    {
        try
        {
            return (T?)GetXmlSerializer<T>().Deserialize(new StringReader(xmlObj));
        }
        catch (Exception e)
        {
            throw new Exception("xml 解析错误:" + xmlObj, e);
        }
    }

    public static XmlDocument LoadXmlFile(string file)
    {
        using var stream = file.OpenReadStream();
        var document = new XmlDocument();
        document.Load(stream);
        return document;
    }

    /// <summary>What <see cref="WriteListToXML"/> wrote.</summary>
    public static List<T> LoadList<T>(string file) =>
        [.. LoadXmlFile(file)["root"]!.Cast<XmlNode>().Select(static node => DeserializeXML<T>(node.OuterXml)!)];

    /// <param name="before">Gets the XML of each object and returns what is written instead.</param>
    public static void WriteListToXML<T>(List<T> list, string file, Func<string, string>? before = null) => file.ReplaceBy(stream =>
    {
        using var writer = new StreamWriter(stream);
        writer.WriteLine(XMLHeader);
        foreach (var one in list)
        {
            var xml = SerializeXML(one);
            writer.WriteLine("\t" + (before is null ? xml : before(xml)));
        }
        writer.WriteLine(XMLFooter);
    });

    internal static string Write(Type type, object? obj, XmlWriterSettings settings)
    {
        var text = new StringBuilder();
        using (var writer = XmlWriter.Create(text, settings))
            GetXmlSerializer(type).Serialize(writer, obj, noNamespaces);
        return text.ToString();
    }
}

/// <summary>Objects as XML in one line, and files with one object.</summary>
public static class XMLTool
{
    private static readonly XmlWriterSettings settings = new() { OmitXmlDeclaration = true };

    /// <summary>Others may write the file meanwhile.</summary>
    public static T? DeserializeXML<T>(string regFile)
    {
        using var reader = new StreamReader(FileReadExts.OpenShared(regFile));
        return (T?)XMLUtils.GetXmlSerializer<T>().Deserialize(reader);
    }

    /// <summary>With all that the object's own type has, not only T.</summary>
    public static string SerializeXML<T>(T obj) where T : notnull => XMLUtils.Write(obj.GetType(), obj, settings);
}
