/*
 * Reads a whole index as one list, empty when nothing matches.
 */
using System.Xml.Serialization;

namespace Corvane.ResourceManager;

[XmlRoot("gameversions")]
public sealed class GameVersions_T
{
    [XmlElement("gameversion")]
    public List<GameVersionInfo_T> gameVersions { get; set; } = [];
}
