/*
 * Holds a story row, keyed by the id that chapters give as parent.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("rpg_story")]
public sealed class RpgStoryBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? displayName;
    [XmlAttribute] public string? desc;

    public override string PK => id!;
}
