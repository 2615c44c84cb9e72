/*
 * Maps a patch list in XML to the bundle that updates work with, typed for the serializer and
 * behind IPatchBundle for callers.
 */
using System.Xml.Serialization;

namespace Corvane.ResourceManager;

/// <summary>The element "patches" of an index.</summary>
public abstract class BundleRecord<TFile> : IPatchBundle where TFile : class, IPatchFile
{
    [XmlAttribute("v")]
    public int version { get; set; }

    /// <summary>For people only.</summary>
    [XmlAttribute]
    public string? size { get; set; }

    [XmlAttribute]
    public string? kickofftype { get; set; }

    [XmlAttribute]
    public string? content { get; set; }

    /// <summary>
    /// Patch elements stand directly under this one, with no array element around them.
    /// </summary>
    [XmlElement("patch")]
    public TFile[]? files { get; set; }

    IPatchFile[]? IPatchBundle.Files => files;

    /// <summary>
    /// Names match by exact case; without files it's false.
    /// </summary>
    public bool ContainsFile(string name) => files?.Any(file => file.name == name) ?? false;
    public void ClearFiles() => files = null;
}
