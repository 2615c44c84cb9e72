using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A card that players collect. It stands for the hero or skill of the same key.</summary>
[XmlType("gamecard")]
public sealed class Gamecard : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? desc;
    [XmlAttribute, NotForMods] public int type;

    /// <summary>N, R, SR or SSR.</summary>
    [XmlAttribute, NotForMods] public string? quality;
    [XmlAttribute] public string? painting;
    [XmlAttribute] public string? vfx;
    [XmlAttribute] public string? tags;

    public override string PK => key!;

    [XmlIgnore] public GameCardType Type => (GameCardType)type;
    [XmlIgnore] public string? RareStr => quality;

    public static Gamecard? GetCard(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Gamecard>(key);

    public static IEnumerable<Gamecard> GetAllCards() => ConfigTable.GetAll<Gamecard>();
}

public enum GameCardType
{
    HERO = 1,
    SKILL = 2,
}

/// <summary>What a card's rarity means.</summary>
public static class GamecardInitLevel
{
    public const int N_INIT_LEVEL = 1;
    public const int R_INIT_LEVEL = 3;
    public const int SR_INIT_LEVEL = 6;
    public const int SSR_INIT_LEVEL = 9;

    /// <summary>The level at which it is first had.</summary>
    public static int GetInitLevel(string? rare) => rare switch
    {
        "R" => R_INIT_LEVEL,
        "SR" => SR_INIT_LEVEL,
        "SSR" => SSR_INIT_LEVEL,
        _ => N_INIT_LEVEL,
    };

    public static Color GetColor(string? rare) => rare switch
    {
        "R" => new(0, 0, 1, 1),
        "SR" => new(1, 0, 1, 1),
        "SSR" => new(1, 0.5f, 0, 1),
        _ => new(1, 1, 1, 1),
    };

    /// <summary>The grade that things of the same worth have.</summary>
    public static int GetRare(string? rare) => rare switch
    {
        "R" => 3,
        "SR" => 4,
        "SSR" => 5,
        _ => 2,
    };
}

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

public enum HeroType
{
    Error = -1,
    Hero = 1,
    NPC = 2,
}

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

    public static Skill? GetSkill(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Skill>(key);
}

/// <summary>What a prayer may bring.</summary>
[XmlType("praybean"), NotForMods]
public sealed class PrayBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? name;
    [XmlAttribute] public string? tag;
    [XmlAttribute] public double probability;
    [XmlAttribute] public int group;
    [XmlAttribute] public string? showName;

    public override string PK => id!;

    public static List<PrayBean> GetAllBeans() => RowCache<PrayBean>.Rows;
}
