using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>The numbers of a role in battle. A hero's row has the hero's key.</summary>
[XmlType("br")]
public sealed class BattleRoleBean : BaseBean
{
    private static readonly (float Speed, string Label)[] speeds =
        [(5, "极快"), (4, "快+"), (3.5f, "快"), (3, "中+"), (2.5f, "中"), (2, "慢+"), (1.5f, "慢"), (1, "极慢")];

    [XmlAttribute] public string? Key;
    [XmlAttribute] public int DefaultLevel;

    // A number, or the end of a curve's name.
    [XmlAttribute] public string? MaxHp;
    [XmlAttribute] public string? Dps;

    [XmlAttribute] public string? AtkDur;
    [XmlAttribute] public string? AtkBlock;
    [XmlAttribute] public string? AtkCombo;
    [XmlAttribute] public string? AtkRange;
    [XmlAttribute] public string? MoveSpeed;
    [XmlAttribute] public string? DartCD;
    [XmlAttribute] public string? DartCount;
    [XmlAttribute] public string? DartSpeed;
    [XmlAttribute] public string? DartRange;
    [XmlAttribute] public string? SpyRange;
    [XmlAttribute] public string? ColliderRadius;
    [XmlAttribute] public string? Weight;

    /// <summary>A number, or the end of a curve's name.</summary>
    [XmlAttribute] public string? SoulStrength;
    [XmlAttribute] public string? SubCost;

    /// <summary>What its scripts and texts call by name.</summary>
    [XmlArray("DefineVars"), XmlArrayItem("br_define_var")] public List<BattleRoleDefineVar>? DefineVars;

    public override string PK => Key ?? "";

    public int GetMaxHp(int level) => AtLevel("生命", MaxHp, level);
    public int GetDps(int level) => AtLevel("DPS", Dps, level);
    public int GetSoulStrength(int level) => AtLevel("灵魂强度", SoulStrength, level);

    /// <summary>What a curve says for a level.</summary>
    public float GetVal(string? attrKey, int level) => BattleLevelFactorBean.Of(attrKey ?? "", level);

    /// <summary>How many seconds of damage are in one hit.</summary>
    public float GetAtkDmgRatio() => (Numbers.Float(AtkDur) + Numbers.Float(AtkBlock)) / Numbers.Int(AtkCombo);

    public string GetMoveSpeedLevel()
    {
        var speed = Numbers.Float(MoveSpeed);
        return Array.Find(speeds, step => speed >= step.Speed).Label ?? "无法移动";
    }

    /// <summary>The role's attributes in battle, by name.</summary>
    public Dictionary<string, double> GetValueDict(int roleLevel) => new()
    {
        ["maxhp"] = GetMaxHp(roleLevel),
        ["dps"] = GetDps(roleLevel),
        ["atk_dur"] = Numbers.Double(AtkDur),
        ["atk_block"] = Numbers.Double(AtkBlock),
        ["atk_combo"] = Numbers.Double(AtkCombo),
        ["atk_range"] = Numbers.Double(AtkRange),
        ["atk_dmg_ratio"] = GetAtkDmgRatio(),
        ["move_speed"] = Numbers.Double(MoveSpeed),
        ["dart_cd"] = Numbers.Double(DartCD),
        ["dart_count"] = Numbers.Double(DartCount),
        ["dart_speed"] = Numbers.Double(DartSpeed),
        ["dart_range"] = Numbers.Double(DartRange),
        ["spy_range"] = Numbers.Double(SpyRange),
        ["weight"] = Numbers.Double(Weight),
        ["collider_radius"] = Numbers.Double(ColliderRadius),
        ["soul"] = GetSoulStrength(roleLevel),
        ["sub_cost"] = Numbers.Int(SubCost),
    };

    private static int AtLevel(string curve, string? text, int level) =>
        Numbers.IsInt(text, out var number) ? number : (int)BattleLevelFactorBean.Of(curve + text, level);
}

[XmlType("br_define_var")]
public sealed class BattleRoleDefineVar
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Val;
}

/// <summary>A number that grows with the level.</summary>
[XmlType("bl_factor")]
public sealed class BattleLevelFactorBean : BaseBean
{
    [XmlAttribute] public string? Key;

    /// <summary>The values of levels 1, 2, 3 …, with bars between them.</summary>
    [XmlAttribute] public string? Val;

    private float[] values = [];

    public override string PK => Key ?? "";

    public override void InitBind() => values = [.. (Val ?? "").Split('|').Select(Numbers.Float)];

    public float GetVal(int level)
    {
        if (level > 0 && level <= values.Length)
            return values[level - 1];
        DefaultLogger.One.Error("{0}不存在{1}级的参数！", Key, level);
        return 0;
    }

    /// <summary>What a curve says for a level; 0 when there is no such curve.</summary>
    internal static float Of(string curve, int level)
    {
        if (ConfigTable.Get<BattleLevelFactorBean>(curve) is { } row)
            return row.GetVal(level);
        DefaultLogger.One.ErrorOnce("成长曲线{0}不存在！", curve);
        return 0;
    }
}

/// <summary>A role or card in a battle, and how much stronger it is than its row says.</summary>
public sealed class RoleConfig
{
    [XmlAttribute("name")] public string? Name;

    /// <summary>May be reckoned from the round, C, and the player's level, D.</summary>
    [XmlAttribute("level")] public string? RoleLevel;

    // Factors; 1 when left out.
    [XmlAttribute("hp")] public string? HpLevel;
    [XmlAttribute("dps")] public string? DpsLevel;
    [XmlAttribute("spirit")] public string? SpiritLevel;

    public override string ToString() => $"{Name}（{RoleLevel}级）";

    public static string GetString(RoleConfig[]? configs) => string.Concat((configs ?? []).Select(config => config + Environment.NewLine));

    /// <summary>Enemies as authors list them, one to a line, all of one strength.</summary>
    internal static List<RoleConfig> Parse(string? lines, int level, double hp, double dps, double spirit)
    {
        var configs = new List<RoleConfig>();
        using var reader = new StringReader(lines ?? "");
        while (reader.ReadLine() is { } name)
        {
            configs.Add(new()
            {
                Name = name,
                RoleLevel = level.Text(),
                HpLevel = hp.Text("F4"),
                DpsLevel = dps.Text("F4"),
                SpiritLevel = spirit.Text("F4"),
            });
        }
        return configs;
    }
}

/// <summary>A battle of the story.</summary>
[XmlType("bf_data")]
public sealed class BattleFieldDataBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Scene;
    [XmlElement("MyRoles")] public RoleConfig[]? MyRoles;
    [XmlElement("MyFuncCards")] public RoleConfig[]? MyCards;
    [XmlElement("EnemyRoles")] public RoleConfig[]? EnemyRoles;
    [XmlElement("EnemyFuncCards")] public RoleConfig[]? EnemyCards;
    [XmlAttribute] public string? LuaScript;
    [XmlAttribute] public string? AvgScript;

    public override string PK => Key ?? "";
}

[XmlType("b_setting")]
public sealed class BattleSettingBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Val;

    public override string PK => Key ?? "";
}

/// <summary>What a card is worth to a team without a player.</summary>
[XmlType("bc_ai_score")]
public sealed class BattleCardAIScoreBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? CalcTemplate;
    [XmlAttribute] public float DamageWeight;
    [XmlAttribute] public float BuffWeight;

    public override string PK => Key ?? "";
}

/// <summary>Numbers that several scripts share.</summary>
[XmlType("b_data")]
public sealed class BattleCustomDataBean : BaseBean
{
    [XmlAttribute] public string? PreKey;
    [XmlArray("DefineVars"), XmlArrayItem("b_define_var")] public List<BattleCustomDefineVar>? DefineVars;

    public override string PK => PreKey ?? "";

    public BattleCustomDefineVar? GetDefineVar(string varKey) => DefineVars?.Find(variable => variable.Key == varKey);

    /// <summary>A whole number stands for itself, anything else names a curve.</summary>
    public float GetVal(string? attrKey, int level) =>
        Numbers.IsInt(attrKey, out var number) ? number : BattleLevelFactorBean.Of(attrKey ?? "", level);
}

[XmlType("b_define_var")]
public sealed class BattleCustomDefineVar
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Val;
}

/// <summary>How likely the first attempt at a critical hit is, for a chance in percent.</summary>
[XmlType("critical_c")]
public sealed class CriticalCDataBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Value;

    public override string PK => Key ?? "";
}
