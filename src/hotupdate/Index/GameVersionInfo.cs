using System.Xml.Serialization;
using Corvane.ResourceManager;

namespace Booter;

/// <summary>The whole index of a branch.</summary>
[XmlRoot("gameversion")]
public sealed class GameVersionInfo : VersionRecord<Patches>;
