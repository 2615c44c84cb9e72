/*
 * Holds a scene row, keyed by its id, which names the chapter it belongs to.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("rpg_scene")]
public sealed class RpgSceneBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? chapter;
    [XmlAttribute] public string? displayName;
    [XmlAttribute] public string? assetPath;

    public override string PK => id!;
}
