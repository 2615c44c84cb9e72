using System.Xml;
using System.Xml.Serialization;

namespace Booter;

public static class Helper
{
    /// <summary>The sum of a file's content, 32 digits in upper case.</summary>
    public static string CalculateMD5(string filePath) => MD5Utils.GetMD5WithFilePath(filePath).ToUpperInvariant();

    /// <summary>An index or a part of one. Elements and attributes that the class doesn't know are passed over.</summary>
    /// <exception cref="InvalidOperationException">It is something else, or damaged.</exception>
    public static T? DeserializeXML<T>(string xml) where T : class
    {
        // Entities could make a small text as long as they like.
        using var reader = XmlReader.Create(new StringReader(xml.TrimStart('\uFEFF')), new() { DtdProcessing = DtdProcessing.Prohibit });
        return new XmlSerializer(typeof(T)).Deserialize(reader) as T;
    }
}
