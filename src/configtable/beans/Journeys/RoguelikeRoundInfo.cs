/*
 * What one round of a RecordBean may bring; the round is text, while both event counts are
 * numbers, 0 when left out.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

public sealed class RoguelikeRoundInfo
{
    [XmlAttribute] public string? round;

    /// <summary>"1" if it is.</summary>
    [XmlAttribute] public string? isImportant;
    [XmlAttribute] public int mineventcount;
    [XmlAttribute] public int maxeventcount;
    [XmlAttribute] public string? eventInfo;
}
