using System.Xml.Serialization;

namespace Corvane.ResourceManager;

/// <summary>Also a whole document: the patch list of one platform.</summary>
[XmlRoot("patches")]
public sealed class Patches_T : BundleRecord<Patch_T>;
