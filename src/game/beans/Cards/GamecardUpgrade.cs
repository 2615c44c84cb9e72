using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>What a card's step to a level takes.</summary>
[XmlType("gamecard_upgrade"), NotForMods]
public sealed class GamecardUpgrade : BaseBean
{
    [XmlAttribute] public int level;

    /// <summary>Cards.</summary>
    [XmlAttribute] public int quantity;
    [XmlAttribute] public int money;
    [XmlAttribute] public int exp;

    /// <summary>Cards for all steps up to here.</summary>
    [XmlAttribute] public int totalQuantity;

    public override string PK => level.Text();

    public static List<GamecardUpgrade> GlobalGamecardUpgrades => RowCache<GamecardUpgrade>.Rows;

    public static GamecardUpgrade? GetByLevel(int level) => GlobalGamecardUpgrades.Find(row => row.level == level);

    /// <summary>Rare cards begin at a higher level, and count their steps from there. A step that doesn't exist takes more than anybody has.</summary>
    public int CardNeed(string? rare) => GetByLevel(level - GamecardInitLevel.GetInitLevel(rare) + 1)?.quantity ?? int.MaxValue;

    /// <summary>The level that so many cards are enough for.</summary>
    public static int GetLevel(int count) =>
        GlobalGamecardUpgrades.Where(row => row.totalQuantity > 0 && row.totalQuantity <= count).MaxBy(row => row.totalQuantity)?.level ?? 1;
}
