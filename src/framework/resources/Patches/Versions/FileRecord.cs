/*
 * Maps one file's attributes in XML and derives from them its size in bytes and a usable address.
 */
using System.Xml.Serialization;

namespace Corvane.ResourceManager;

/// <summary>The element "patch" of an index.</summary>
public abstract class FileRecord : IPatchFile
{
    [XmlAttribute]
    public string? name { get; set; }

    [XmlAttribute]
    public string? url { get; set; }

    [XmlAttribute]
    public string? platform { get; set; }

    [XmlAttribute]
    public string? md5 { get; set; }

    [XmlAttribute]
    public float size { get; set; }

    /// <summary>0 where nobody wrote it down.</summary>
    [XmlAttribute]
    public int sizeBytes { get; set; }

    /// <summary>
    /// Without sizeBytes the fraction is cut before multiplying: a size of 1.9 gives 1024. NaN and
    /// infinity give 0.
    /// </summary>
    public long SizeSmart => sizeBytes != 0 ? sizeBytes : float.IsFinite(size) ? (long)size * 1024 : 0;

    public string getUrl() => url?.Contains("://", StringComparison.Ordinal) == true ? url : "";
}
