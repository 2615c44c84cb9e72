namespace K7.BattleSystem;

/// <summary>What triggers can wait for.</summary>
public static class BattleTriggerKey
{
    public const string Start = "start";
    public const string End = "end";

    // Casts
    public const string OnSkill = "on_skill";
    public const string AfterSkill = "after_skill";
    public const string AfterFriendSkill = "after_friend_skill";
    public const string AfterEnemySkill = "after_enemy_skill";
    public const string AfterActiveSkill = "after_active_skill";
    public const string AfterFriendActiveSkill = "after_friend_active_skill";
    public const string AfterEnemyActiveSkill = "after_enemy_active_skill";
    public const string AfterSelfActiveSkill = "after_self_active_skill";
    public const string AfterSelfActiveSub = "after_self_active_sub";
    public const string AfterSelfActiveAoyi = "after_self_active_aoyi";
    public const string AfterSelfActiveDart = "after_self_active_dart";
    public const string AfterSelfSkill = "after_self_skill";

    // Damage
    public const string OnDodgeCommonAttack = "on_dodge_common_attack";
    public const string OnDamage = "on_damage";
    public const string AfterDamage = "after_damage";
    public const string OnCommonDamage = "on_common_damage";
    public const string AfterCommonDamage = "after_common_damage";
    public const string AfterSkillDamage = "after_skill_damage";
    public const string OnHit = "on_hit";
    public const string OnCommonHit = "on_common_hit";
    public const string AfterHit = "after_hit";
    public const string AfterCommonHit = "after_common_hit";

    // Buffs
    public const string OnAddBuff = "on_add_buff";
    public const string OnEnemyAddBuff = "on_enemy_add_buff";
    public const string OnEnemyAddDeBuff = "on_enemy_add_debuff";
    public const string OnRemoveBuff = "on_remove_buff";
    public const string OnAddDebuff = "on_add_debuff";
    public const string OnRemoveDebuff = "on_remove_debuff";

    // Coming and going
    public const string OnFriendSub = "on_friend_sub";
    public const string OnFriendDie = "on_friend_die";
    public const string OnDie = "on_die";
    public const string OnEnemyDie = "on_enemy_die";
    public const string OnEnemySub = "on_enemy_sub";
    public const string OnFriendDrop = "on_friend_drop";
    public const string OnEnemyDrop = "on_enemy_drop";
    public const string OnDrop = "on_drop";
    public const string OnSub = "on_sub";

    public static IReadOnlyList<string> All { get; } =
        [.. typeof(BattleTriggerKey).GetFields().Where(field => field.IsLiteral).Select(field => (string)field.GetRawConstantValue()!)];
}
