/*
 * The row of a journey event: its texts, picture, scripts and bonus, found by key.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>Something that may happen on a journey.</summary>
[XmlType("recordEvent")]
public sealed class RoguelikeEventBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? pic;
    [XmlAttribute] public string? desc;
    /// <summary>
    /// A number and not a text, so a row that leaves it out has 0 and can't be told from one that
    /// says 0.
    /// </summary>
    [XmlAttribute] public int time;
    [XmlAttribute] public string? script;
    [XmlAttribute] public string? script2;
    [XmlAttribute] public string? bonus;

    public override string PK => key!;
}
