using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>Who a hero is. What he can do in battle stands in the <see cref="BattleRoleBean"/> of the same key.</summary>
[XmlType("hero")]
public sealed class Hero : BaseBean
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

    public static Hero? GetHero(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Hero>(key);
}
