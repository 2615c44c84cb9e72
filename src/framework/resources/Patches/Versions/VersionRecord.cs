/*
 * Maps a version and its patches in XML, and hides the bundle's type from callers behind
 * IGameVersionInfo.
 */
using System.Globalization;
using System.Xml.Serialization;

namespace Corvane.ResourceManager;

/// <summary>The element "gameversion" of an index.</summary>
public abstract class VersionRecord<TBundle> : IGameVersionInfo where TBundle : class, IPatchBundle
{
    [XmlAttribute("v")]
    public string? version { get; set; }

    public TBundle? patches { get; set; }

    IPatchBundle? IGameVersionInfo.patches
    {
        get => patches;
        set => patches = value as TBundle;
    }

    /// <summary>
    /// Without patches the last part is 0: "1.2" becomes "1.2.0".
    /// </summary>
    public string DetailVersion => string.Create(CultureInfo.InvariantCulture, $"{version}.{patches?.version ?? 0}");
}
