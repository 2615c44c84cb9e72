/*
 * The weight, cost and tags with which a thing is offered, found by key.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>How a thing is offered on journeys.</summary>
[XmlType("recordShop")]
public sealed class RoguelikeShopBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? weight;
    [XmlAttribute] public int cost;
    [XmlAttribute] public string? tag;

    public override string PK => key!;

    /// <summary>
    /// Split anew at each call and not trimmed: "a, b" gives "a" and " b".
    /// </summary>
    [XmlIgnore] public string[] Tags => tag?.Split(',') ?? [];
}
