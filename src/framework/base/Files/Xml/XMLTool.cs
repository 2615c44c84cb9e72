using System.Xml;

namespace MLib.Files;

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
