/*
 * Maps the tables that journeys are made of: the journey itself, its events, its shop offers, and
 * the items and treasures. Achievements, enhancements and rounds are nested elements of a
 * journey's row, so they have no PK and are reached through their RecordBean. The other types are
 * rows of their own, with key as PK. Effects are held as TriggerDelegate, one for an enhancement
 * but an array for items and treasures. Apart from splitting shop tags, the code only holds data.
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
    [XmlElement("achievement"), NotForMods] public RoguelikeAchievement[]? achievements;
    /// <summary>
    /// Repeated elements stand directly under the record, without a wrapping element. The array may
    /// be null, so check it before looping.
    /// </summary>
    [XmlElement("enhancement")] public RoguelikeEnhancement[]? enhancements;

    /// <summary>By the number of the round.</summary>
    [XmlElement("roundInfo")] public RoguelikeRoundInfo[]? roundInfos;

    public override string PK => key!;
}

public sealed class RoguelikeRoundInfo
{
    /// <summary>
    /// Kept as text, so a comparison with a number needs parsing or the same spelling: "1" and "01"
    /// differ.
    /// </summary>
    [XmlAttribute] public string? round;

    /// <summary>"1" if it is.</summary>
    [XmlAttribute] public string? isImportant;
    [XmlAttribute] public int mineventcount;
    [XmlAttribute] public int maxeventcount;
    [XmlAttribute] public string? eventInfo;
}

public sealed class RoguelikeAchievement
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? condition;
    [XmlAttribute] public string? bonus;
    [XmlAttribute] public string? bonusdesc;
    [XmlAttribute] public string? unlockfarm;
}

public sealed class RoguelikeEnhancement
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public int cost;
    /// <summary>
    /// Null when the enhancement has no trigger element, and never more than one effect.
    /// </summary>
    [XmlElement("trigger")] public TriggerDelegate? trigger;
}

/// <summary>Something that may happen on a journey.</summary>
[XmlType("recordEvent")]
public sealed class RoguelikeEventBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? pic;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public int time;
    [XmlAttribute] public string? script;
    [XmlAttribute] public string? script2;
    [XmlAttribute] public string? bonus;

    public override string PK => key!;
}

/// <summary>How a thing is offered on journeys.</summary>
[XmlType("recordShop")]
public sealed class RoguelikeShopBean : BaseBean
{
    [XmlAttribute] public string? key;
    /// <summary>
    /// Kept as text, unlike cost, so reading the row doesn't check that it is a number.
    /// </summary>
    [XmlAttribute] public string? weight;
    [XmlAttribute] public int cost;
    [XmlAttribute] public string? tag;

    public override string PK => key!;

    /// <summary>
    /// Splits anew on each read, so keep the result when looping. Entries aren't trimmed: "a, b"
    /// gives "a" and " b". A missing tag gives an empty array.
    /// </summary>
    [XmlIgnore] public string[] Tags => tag?.Split(',') ?? [];
}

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
    /// Starts empty and not null, so an item built in code can be looped over at once.
    /// </summary>
    [XmlElement("trigger")] public TriggerDelegate[] trigger = [];
    [XmlAttribute] public string? tag;
    [XmlAttribute] public string? condition;

    public override string PK => key!;
}

[XmlType("recordTreasure")]
public sealed class RoguelikeTreasureBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? name;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? icon;
    /// <summary>
    /// A row without this attribute keeps 0, which can't be told from a cost of 0 that was written
    /// out.
    /// </summary>
    [XmlAttribute] public int cost;
    [XmlElement("trigger")] public TriggerDelegate[] trigger = [];
    [XmlAttribute] public string? tag;

    public override string PK => key!;
}
