using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>Something to be proud of, in three stages.</summary>
[XmlType("achievement"), NotForMods]
public sealed class Achievement : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? grade;
    [XmlAttribute] public string? category;
    [XmlAttribute] public string? showname;

    /// <summary>"{k}" is what the next stage takes.</summary>
    [XmlAttribute] public string? desc;
    [XmlAttribute] public string? complete_desc;
    [XmlAttribute] public int first_condition;
    [XmlAttribute] public int second_condition;
    [XmlAttribute] public int third_condition;

    /// <summary>What is counted.</summary>
    [XmlAttribute] public string? variable;
    [XmlAttribute] public string? misc;

    public override string PK => key!;

    public static Achievement? GetBean(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Achievement>(key);

    public static List<Achievement> GetAllBeans() => ConfigTable.GetAllAsList<Achievement>();

    public AchievementStatus GetStatus(int count) =>
        count < first_condition ? AchievementStatus.Zero
        : count < second_condition ? AchievementStatus.One
        : count < third_condition ? AchievementStatus.Second
        : AchievementStatus.Third;

    public string GetDesc(int count) => count >= third_condition ? complete_desc ?? "" : (desc ?? "").Replace("{k}", Next(count).Text()) + "。";

    public string GetProgress(int count) => ToFormatIntStr(Math.Min(count, third_condition)) + "/" + ToFormatIntStr(Next(count));

    /// <summary>Short enough for a small field: "1.23万".</summary>
    public static string ToFormatIntStr(int count) => count switch
    {
        < 1000 => count.Text(),
        < 10000 => Short(count, 1000, "千"),
        < 10000000 => Short(count, 10000, "万"),
        < 100000000 => Short(count, 1000000, "百万"),
        _ => Short(count, 10000000, "千万"),
    };

    private static string Short(int count, float unit, string name) => (count / unit).Text("F2") + name;

    private int Next(int count) => count < first_condition ? first_condition : count < second_condition ? second_condition : third_condition;
}

/// <summary>How many of its three stages are reached.</summary>
public enum AchievementStatus
{
    Zero = 0,
    One = 1,
    Second = 2,
    Third = 3,
}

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
