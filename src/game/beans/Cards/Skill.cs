/*
 * Maps one skill row from XML attributes, all of them plain data, and finds a row in the config
 * table by its key.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>What a skill card tells of itself.</summary>
[XmlType("skill")]
public sealed class Skill : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public int type;
    [XmlAttribute] public string? painting;
    [XmlAttribute] public string? model;
    [XmlAttribute] public string? motion;
    [XmlAttribute] public string? vfx;
    [XmlAttribute] public string? template;
    [XmlAttribute] public string? tags;
    [XmlAttribute] public string? story;

    public override string PK => key!;

    /// <summary>
    /// A null or empty key gives null before the table is asked, so cards without a skill need no
    /// check.
    /// </summary>
    public static Skill? GetSkill(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Skill>(key);
}
