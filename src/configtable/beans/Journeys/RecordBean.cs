/*
 * The row of a journey, with its achievements, enhancements and rounds nested inside it instead of
 * in tables of their own. Most figures are kept as text, so a missing one is null, while a missing
 * needkeypiece is 0.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A journey: what it begins with, and what may happen in its rounds.</summary>
[XmlType("record")]
public sealed class RecordBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? rolename;
    [XmlAttribute] public string? pic;
    [XmlAttribute] public string? rolepic;
    [XmlAttribute] public string? presetcard;
    [XmlAttribute] public string? forbiddencards;
    [XmlAttribute] public string? defaulthp;
    [XmlAttribute] public string? length;
    [XmlAttribute] public string? desc;
    [XmlAttribute, NotForMods] public string? condition;
    [XmlAttribute] public string? script;
    [XmlAttribute, NotForMods] public int needkeypiece;
    /// <summary>
    /// Read from repeated elements with the singular name, so renaming the field leaves the XML as
    /// it is.
    /// </summary>
    [XmlElement("achievement"), NotForMods] public RoguelikeAchievement[]? achievements;
    [XmlElement("enhancement")] public RoguelikeEnhancement[]? enhancements;

    /// <summary>By the number of the round.</summary>
    [XmlElement("roundInfo")] public RoguelikeRoundInfo[]? roundInfos;

    public override string PK => key!;
}
