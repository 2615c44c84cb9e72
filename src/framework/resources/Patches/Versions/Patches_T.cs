using System.Xml.Serialization;

namespace Corvane.ResourceManager;

/// <summary>The patch list of one platform, which is also a whole document.</summary>
[XmlRoot("patches")]
public sealed class Patches_T : BundleRecord<Patch_T>;
