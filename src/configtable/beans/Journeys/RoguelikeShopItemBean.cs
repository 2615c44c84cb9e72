/*
 * The row of a journey item: its texts, its tags and the triggers that it brings.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A thing found or bought on a journey.</summary>
[XmlType("recordShopItem")]
public sealed class RoguelikeShopItemBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? name;
    [XmlAttribute] public string? level;
    [XmlAttribute] public string? bindCard;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? icon;
    /// <summary>
    /// Several trigger elements may follow each other in a row. A row made in code starts with an
    /// empty array, not null.
    /// </summary>
    [XmlElement("trigger")] public TriggerDelegate[] trigger = [];
    [XmlAttribute] public string? tag;
    [XmlAttribute] public string? condition;

    public override string PK => key!;
}
