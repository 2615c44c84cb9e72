/*
 * Saves a skill as Key and Level and shows the rest from its static row, found at the first read
 * unless the constructor was given it. Rarity alone takes another way, through the card with the
 * same key.
 */
namespace RV58.Server.Shared;

/// <summary>A skill card that the player has. Level 0 is still locked.</summary>
public sealed partial class SkillInstance(SPojoDomain domain) : SaveablePojo(domain)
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
    /// No constructor sets it, so a new skill is at 0.
    /// </summary>
    public int Level { get => Get(nameof(Level), 0); set => Save(nameof(Level), value); }

    /// <summary>
    /// Keeps the row of Key or, failing that, of Broken. Since it is kept, a later change of Key
    /// does not reach the shown values.
    /// </summary>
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
    /// "R" gives 1, "SR" 2 and "SSR" 3; without a card, or with another quality, it is 0.
    /// </summary>
    [SPojoIgnore]
    public int Rarity => RV58.Bean.Gamecard.GetCard(Key)?.quality switch { "SSR" => 3, "SR" => 2, "R" => 1, _ => 0 };
}
