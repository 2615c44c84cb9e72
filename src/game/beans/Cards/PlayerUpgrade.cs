using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>What a player's level takes and brings.</summary>
[XmlType("player_upgrade"), NotForMods]
public sealed class PlayerUpgrade : BaseBean
{
    [XmlAttribute] public int level;
    [XmlAttribute] public int exp;

    /// <summary>For all levels up to this one.</summary>
    [XmlAttribute] public int totalExp;

    // In percent: souls of the team, strength against the game's enemies.
    [XmlAttribute] public float soulRate;
    [XmlAttribute] public float pveRate;

    public override string PK => level.Text();

    public static List<PlayerUpgrade> GlobalPlayerUpgrade => RowCache<PlayerUpgrade>.Rows;

    public static PlayerUpgrade? GetByLevel(int level) => GlobalPlayerUpgrade.Find(row => row.level == level);

    /// <summary>0 for a level that nobody can have.</summary>
    public static float GetSoulRateByLevel(int level) => GetByLevel(level)?.soulRate ?? 0;

    /// <summary>0 for a level that nobody can have.</summary>
    public static float GetPVERateByLevel(int level) => GetByLevel(level)?.pveRate ?? 0;

    public static int GetLevel(int totalExp) =>
        GlobalPlayerUpgrade.Where(row => row.totalExp > 0 && row.totalExp <= totalExp).MaxBy(row => row.totalExp)?.level ?? 1;
}
