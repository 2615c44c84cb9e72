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

/// <summary>A thing that players can have.</summary>
[XmlType("item")]
public sealed class Item : BaseBean
{
    [XmlAttribute] public string? key;

    /// <summary>The question before a purchase names what is bought, and what with.</summary>
    [XmlAttribute, NotForMods] public string? showname;

    [XmlAttribute] public string? desc;
    [XmlAttribute] public int type;
    [XmlAttribute] public int level;
    [XmlAttribute] public int quality;
    [XmlAttribute] public int stacknumber;
    [XmlAttribute] public string? icon;
    [XmlAttribute] public string? vfx;
    [XmlAttribute] public string? goodsid;
    [XmlAttribute] public string? tags;

    public override string PK => key!;

    [XmlIgnore] public ItemType ItemType => (ItemType)type;

    public static Item? GetItem(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Item>(key);
}

public enum ItemType
{
    Error = -1,
    Unknown = 0,
    Normal = 1,
    Card = 2,
    Chest = 3,
}
