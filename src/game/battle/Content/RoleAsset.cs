using System.Text;

namespace K7.BattleSystem;

/// <summary>A hero, an enemy or a summon. Its numbers are in the table row of the same key.</summary>
public sealed class RoleAsset : BattleAssetBase
{
    private List<TalentAsset?>? talents;

    public bool IsDisable;
    public string Name = "";
    public string Type = "";
    public int Sex;

    /// <summary>Key of a <see cref="RoleModelAsset"/>.</summary>
    public string Model = "";
    public string HeadAvata = "";
    public string Wuxue = "";

    // Keys of skills.
    public string SubSkill = "";
    public List<string> AttackSkills = [];
    public List<string> AutoSkills = [];
    public List<string> Aoyi = [];
    public string DartSkill = "";

    /// <summary>Keys, with commas between them.</summary>
    public string Talents = "";
    public string Tag = "";
    public string Desc = "";
    public SearchEnemyMode SearchMode;

    /// <summary>In order; null for a key without a talent.</summary>
    public List<TalentAsset?> GetTalents() => talents ??= Talents == ""
        ? []
        : [.. Talents.Split(',').Select(BattleAssetLoader.Get<TalentAsset>)];

    public string GetSearchModeDesc() => SearchMode switch
    {
        SearchEnemyMode.DEFAULT => "默认",
        SearchEnemyMode.REVENGE => "对抗",
        SearchEnemyMode.RANDOM => "随机",
        SearchEnemyMode.KILL => "击倒",
        SearchEnemyMode.CARRY => "核心",
        SearchEnemyMode.BUFF_KILL => "增益转击倒",
        _ => "未知",
    };

    public override string ToString()
    {
        var text = new StringBuilder().Append("介绍：").AppendLine(Desc).Append("武学：").AppendLine(Wuxue);
        Describe("登场技：", SubSkill);
        Describe("自动技：", AutoSkills.FirstOrDefault());
        foreach (var skill in Aoyi)
            Describe("奥义：", skill);
        Describe("身法技：", DartSkill);
        return text.ToString();

        void Describe(string title, string? key)
        {
            if (!string.IsNullOrEmpty(key) && BattleAssetLoader.Get<SkillAsset>(key) is { } skill)
                text.Append(title).AppendLine(skill.Name).AppendLine(skill.Desc);
        }
    }
}

/// <summary>How a role looks, as keys of what the screen shows.</summary>
public sealed class RoleModelAsset : BattleAssetBase
{
    public string Controller = "";
    public string Avatar = "";
    public string Prefab = "";

    /// <summary>For close views.</summary>
    public string HighPrefab = "";
}

/// <summary>How a role picks its enemy.</summary>
public enum SearchEnemyMode
{
    /// <summary>The nearest.</summary>
    DEFAULT = 0,

    /// <summary>Who hurt it most.</summary>
    REVENGE = 1,
    RANDOM = 2,

    /// <summary>The weakest.</summary>
    KILL = 3,

    /// <summary>The strongest.</summary>
    CARRY = 4,

    /// <summary>Who has most buffs.</summary>
    BUFF_KILL = 5,
}
