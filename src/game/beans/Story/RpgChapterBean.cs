/*
 * Holds a chapter row, keyed by its id, which names its story and its start scene by id.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("rpg_chapter")]
public sealed class RpgChapterBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? story;
    [XmlAttribute] public string? displayName;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? startScene;

    public override string PK => id!;
}
