/*
 * The row of a journey treasure, built much like RoguelikeShopItemBean but with a cost of its own
 * and no level, card or condition.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("recordTreasure")]
public sealed class RoguelikeTreasureBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? name;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? icon;
    [XmlAttribute] public int cost;
    [XmlElement("trigger")] public TriggerDelegate[] trigger = [];
    [XmlAttribute] public string? tag;

    public override string PK => key!;
}
