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
