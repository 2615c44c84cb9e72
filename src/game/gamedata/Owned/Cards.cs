/*
 * Keeps the cards and skills of a player as saved records that hold little more than a key and a
 * number, and reads names, pictures and the like from the static row with that key. The factories
 * look the row up first and give null when there is none. A record made with the domain alone
 * finds its row at the first read instead and then holds on to it. Commons goes through the card
 * table and lists the keys that have a matching skill or hero row.
 */
namespace RV58.Server.Shared;

/// <summary>Copies of a card.</summary>
public sealed class GamecardInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    /// <summary>Shown in place of one whose row is gone.</summary>
    private const string Broken = "已损坏卡牌";

    private Gamecard? row;

    /// <summary>A new one of this kind.</summary>
    public GamecardInstance(SPojoDomain domain, Gamecard row) : this(domain)
    {
        // With the row already in hand, the first read of Gamecard needs no lookup.
        this.row = row;
        Key = row.key!;
        // Generate sets Count in an object initializer, which runs after this constructor, so a
        // count of 5 replaces this 1.
        Count = 1;
    }

    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Count { get => Get(nameof(Count), 0); set => Save(nameof(Count), value); }

    /// <summary>
    /// Tries Key, then Broken, and keeps the first row found. If both fail it stays null and the
    /// next read tries again. A row once kept is not dropped when Key changes.
    /// </summary>
    [SPojoIgnore] public Gamecard? Gamecard => row ??= RV58.Bean.Gamecard.GetCard(Key) ?? RV58.Bean.Gamecard.GetCard(Broken);

    [SPojoIgnore] public string? showname => Gamecard?.showname;
    [SPojoIgnore] public string? desc => Gamecard?.desc;
    [SPojoIgnore] public int type => Gamecard?.type ?? 0;
    [SPojoIgnore] public string? quality => Gamecard?.quality;
    [SPojoIgnore] public string? painting => Gamecard?.painting;
    [SPojoIgnore] public string? vfx => Gamecard?.vfx;
    [SPojoIgnore] public string? tags => Gamecard?.tags;
}

public static class GamecardInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static GamecardInstance? Generate(SPojoDomain domain, string key, int count) =>
        Gamecard.GetCard(key) is { } row ? new(domain, row) { Count = count } : null;
}

/// <summary>A skill card that the player has. Level 0 is still locked.</summary>
public sealed class SkillInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    /// <summary>Shown in place of one whose row is gone.</summary>
    private const string Broken = "已损坏技能";

    private Skill? row;

    /// <summary>A new one of this kind.</summary>
    public SkillInstance(SPojoDomain domain, Skill row) : this(domain)
    {
        this.row = row;
        Key = row.key!;
    }

    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    /// <summary>
    /// The constructors leave this alone, so a newly generated skill reads 0 until a level is
    /// saved.
    /// </summary>
    public int Level { get => Get(nameof(Level), 0); set => Save(nameof(Level), value); }

    [SPojoIgnore] public Skill? SkillData => row ??= Skill.GetSkill(Key) ?? Skill.GetSkill(Broken);

    [SPojoIgnore] public string? showname => SkillData?.showname;
    [SPojoIgnore] public string? desc => SkillData?.desc;
    [SPojoIgnore] public int type => SkillData?.type ?? 0;
    [SPojoIgnore] public string? painting => SkillData?.painting;
    [SPojoIgnore] public string? model => SkillData?.model;
    [SPojoIgnore] public string? motion => SkillData?.motion;
    [SPojoIgnore] public string? vfx => SkillData?.vfx;
    [SPojoIgnore] public string? template => SkillData?.template;
    [SPojoIgnore] public string? tags => SkillData?.tags;

    /// <summary>
    /// Comes from the card row of the same Key, not from SkillData, and is looked up at each read.
    /// Quality "SR" gives 2; a missing card or another quality gives 0.
    /// </summary>
    [SPojoIgnore]
    public int Rarity => RV58.Bean.Gamecard.GetCard(Key)?.quality switch { "SSR" => 3, "SR" => 2, "R" => 1, _ => 0 };
}

public static class SkillInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static SkillInstance? Generate(SPojoDomain domain, string key) => Skill.GetSkill(key) is { } row ? new(domain, row) : null;
}

/// <summary>All cards that there are.</summary>
public static class Commons
{
    /// <summary>
    /// Lazy: the table is filtered again each time the result is walked. The skill row must exist
    /// too, so that a listed key can be turned into a SkillInstance.
    /// </summary>
    public static IEnumerable<string> GetAllSkillsList() =>
        Gamecard.GetAllCards().Where(card => card.Type == GameCardType.SKILL && Skill.GetSkill(card.key) is not null).Select(card => card.key!);

    public static IEnumerable<string> GetAllHeroesList() =>
        Gamecard.GetAllCards().Where(card => card.Type == GameCardType.HERO && Hero.GetHero(card.key) is not null).Select(card => card.key!);

    public static string[] GetAllSkills() => [.. GetAllSkillsList()];
    public static string[] GetAllHeroes() => [.. GetAllHeroesList()];
    /// <summary>
    /// Skills come first, then heroes, and Union keeps a repeated key only once.
    /// </summary>
    public static string[] GetAllCards() => [.. GetAllSkillsList().Union(GetAllHeroesList())];
}
