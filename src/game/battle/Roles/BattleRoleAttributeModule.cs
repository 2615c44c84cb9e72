namespace K7.BattleSystem;

/// <summary>
/// What a role's attributes say. Each is the sum of its affixes; whatever is "up" or "down" is in percent.
/// </summary>
public sealed class BattleRoleAttributeModule(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    public BattleRoleAttrDict AttrDic { get; set; } = new(role);

    public double this[string name] => AttrDic[name];

    public int MaxHp => Int("maxhp");
    public int DPS => Int("dps");
    public int Soul => Int("soul");

    // Basic attacks
    public float AttackDuration => Float("atk_dur");
    public float AttackBlockTime => Float("atk_block");
    public int AttackCombo => Int("atk_combo");

    /// <summary>How many seconds of damage are in one hit.</summary>
    public float AtkDamageRatio => (AttackDuration + AttackBlockTime) / AttackCombo;
    public float AttackRange => Float("atk_range") * BattleInstance.RangeSizeScale;
    public float AttackDamageRatio => Float("atk_dmg_ratio");
    public float SubDamageRatio => Float("sub_dmg_ratio");
    public float AoyiDamageRatio => Float("aoyi_dmg_ratio");

    // Body
    public float MoveSpeed => Float("move_speed");
    public float MoveSpeedUp => Float("movespeed_up");
    public float ColliderRadius => Float("collider_radius");
    public int Weight => Int("weight");
    public int SpyRange => Int("spy_range");

    // Cards
    public int SubCost => Int("sub_cost");
    public float DartSpeed => Float("dart_speed");
    public int DartRange => Int("dart_range");
    public bool IgnoreDartCD => Flag("ignore_dart_cd");

    // Damage dealt and taken
    public float AttackUp => Float("attack_up");
    public float AttackDown => Float("attack_down");
    public float DefenceUp => Float("defence_up");
    public float RangeDefenceUp => Float("range_defence_up");
    public float AttackUpByDistance => Float("attack_up_by_distance");
    public float AttackUpByDistanceMax => Float("attack_up_by_distance_max");
    public float AntiAllDamage => Float("anti_alldmg_p");
    public float DamageAmplify => Float("damage_amplify");
    public float HitRate => Float("hit_rate") + 1;
    public bool CriticalHit => Flag("critical_hit");
    public float CriticalDamageRate => Float("CriticalDamageRate") + 1.5f;
    public bool DodgeCommonAttack => Flag("dodge_common_attack");
    public bool NoCriticalHit => Flag("no_critical_hit");
    public bool DamageImmune => Flag("damage_immune");

    // Time
    public float AttackSpeedUp => Float("atk_dur_adjust");
    public float CDSlow => Float("cooldown_slow");
    public float CDAccelerate => Float("cooldown_accelerate");
    public int BuffExtend => Int("buff_extend");
    public int DebuffExtend => Int("debuff_extend");

    // What it can't do
    public bool Stun => Flag("stun");
    public bool DisableAction => Flag("disable_action");
    public bool DisableMove => Flag("disable_move");
    public bool DisableRotate => Flag("disable_rot");
    public bool DisableAttack => Flag("disable_attack");
    public bool DisableSkill => Flag("disable_skill");

    private float Float(string name) => (float)AttrDic[name];

    private int Int(string name) => (int)AttrDic[name];

    private bool Flag(string name) => AttrDic[name] > 0;
}

/// <summary>The attributes of a role by name, as they are now. A summon may read those of its master.</summary>
public sealed class BattleRoleAttrDict(BattleRoleInstance owner)
{
    public double this[string key] => owner.Affix.GetAdditionAttribute(key);

    /// <param name="key">What an affix is about: "a:maxhp".</param>
    public bool HasKey(string key) => owner.Affix.HasAffix(key);
}
