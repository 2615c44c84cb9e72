using System.Collections.Concurrent;
using System.Text;
using System.Xml;
using System.Xml.Serialization;
using MLib.Files;

namespace MLib;

/// <summary>Objects as XML, and what else all programs share. The tools below it have its members too.</summary>
public abstract class KXCommonToolsShared
{
    private static readonly ConcurrentDictionary<Type, object> defaults = [];
    private static readonly XmlWriterSettings xmlWriterSettings =
        new() { OmitXmlDeclaration = true, Encoding = Encoding.UTF8, NewLineChars = "\n", Indent = false };

    /// <summary>Keeps declarations of namespaces out of the root.</summary>
    private static readonly XmlSerializerNamespaces emptyXmlNamespace = new([XmlQualifiedName.Empty]);

    /// <inheritdoc cref="XMLUtils.GetXmlSerializer(Type)"/>
    public static XmlSerializer GetXmlSerializer(Type type) => XMLUtils.GetXmlSerializer(type);

    public static string SerializeXML(object obj)
    {
        var text = new StringBuilder();
        using (var writer = XmlWriter.Create(text, xmlWriterSettings))
            GetXmlSerializer(obj.GetType()).Serialize(writer, obj, emptyXmlNamespace);
        return text.ToString();
    }

    /// <summary>Null, and lines in the log, when the text is no such object.</summary>
    public static object? DeserializeXML(Type type, string xmlObj)
    {
        try
        {
            return GetXmlSerializer(type).Deserialize(new StringReader(xmlObj));
        }
        catch (Exception e)
        {
            KXUtils.LogException(e);
            KXUtils.LogError("xml 解析错误: {0}", xmlObj);
            return null;
        }
    }

    /// <inheritdoc cref="DeserializeXML(Type, string)"/>
    public static T? DeserializeXML<T>(string xmlObj) => DeserializeXML(typeof(T), xmlObj) is T read ? read : default;

    /// <summary>One object for everybody who wants a type's defaults: it must not be changed.</summary>
    public static object GetDefault(Type type, Func<object> factory) =>
        defaults.GetOrAdd(type, static (type, factory) => DeserializeXML(type, SerializeXML(factory()))!, factory);

    /// <inheritdoc cref="GetDefault(Type, Func{object})"/>
    public static T GetDefault<T>() where T : new() => (T)GetDefault(typeof(T), static () => new T());
}

public static class XMLExtensions
{
    public static string ToXMLG(this object obj) => KXCommonToolsShared.SerializeXML(obj);

    /// <inheritdoc cref="KXCommonToolsShared.DeserializeXML(Type, string)"/>
    public static object? FromXMLG(this string xmlObj, Type type) => KXCommonToolsShared.DeserializeXML(type, xmlObj);

    /// <inheritdoc cref="KXCommonToolsShared.DeserializeXML(Type, string)"/>
    public static T? FromXMLG<T>(this string xmlObj) => KXCommonToolsShared.DeserializeXML<T>(xmlObj);

    /// <summary>A deep copy, of what the XML has.</summary>
    public static T? CloneByXMLG<T>(this T xmlObj) where T : notnull => xmlObj.ToXMLG().FromXMLG<T>();
}
