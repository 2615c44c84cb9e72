/*
 * One achievement within a RecordBean; it has no PK, so it is reached through its journey and not
 * by a table lookup.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

public sealed class RoguelikeAchievement
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? condition;
    [XmlAttribute] public string? bonus;
    [XmlAttribute] public string? bonusdesc;
    [XmlAttribute] public string? unlockfarm;
}
