using System.Xml.Serialization;

namespace Booter;

/// <summary>A list of versions in one document.</summary>
[XmlRoot("gameversions")]
public sealed class GameVersions
{
    [XmlElement("gameversion")]
    public List<GameVersionInfo> gameVersions { get; set; } = [];
}
