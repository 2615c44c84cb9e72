namespace K7.BattleSystem;

/// <summary>
/// A reaction of one role. Firing it only queues its lines, so nothing runs inside the event; and what they do sets off no
/// triggers of damage, so these can't go round in circles.
/// </summary>
public sealed class BattleTriggerInstance(
    BattleInstance battle, BattleRoleInstance role, BattleTriggerContext triggerContext, IBattleCastSource? bindCastSource)
{
    internal const string TimerKey = "timer";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("BattleTriggerInstance");

    private float period, timer;

    /// <summary>The buff, skill … whose script has bound it.</summary>
    public IBattleCastSource? BindCastSource => bindCastSource;

    public void ExecuteTrigger(
        IBattleCastSource? overrideCastSource = null, BattleRoleInstance? targetRole = null, bool cantCancel = false)
    {
        if (role.Stat.IsOnBench)
            return;
        var cast = Context(overrideCastSource ?? bindCastSource, targetRole, cantCancel);
        cast.Condition = triggerContext.ExecuteCondition;
        Queue(cast, isEvent: true);
    }

    public void StartTimer() => timer = period = BattleNumbers.Float(triggerContext.Key.Split(':', 2) is [_, var seconds] ? seconds : null);

    /// <summary>Fires when the other one would have.</summary>
    internal void KeepBeatOf(BattleTriggerInstance other) => timer = other.timer;

    public void OnUpdate(float dt)
    {
        timer -= dt;
        if (timer > 0)
            return;
        timer = period;
        ExecuteTimerTrigger();
    }

    public void ExecuteTimerTrigger()
    {
        if (!role.Stat.IsDead && !role.Stat.IsOnBench)
            Queue(Context(bindCastSource, null, false), isEvent: false);
    }

    /// <summary>A trigger that fails says so, and stops neither what set it off nor the other triggers.</summary>
    private void Queue(BattleCastContext cast, bool isEvent)
    {
        try
        {
            if (isEvent)
            {
                if (!BattleConvertor.CheckCondition(battle, cast))
                    return;
                if (bindCastSource is null && role.AI.ExecutingAction is { } action)
                    cast.CastSource = action.Skill;
            }
            SkillCastHelper.AddCmdToExecuteList(battle, cast, triggerContext.ExecuteCmd);
        }
        catch (Exception e)
        {
            logger.ErrorOnce("{0}的触发“{1}”异常：{2}", role, triggerContext.Key, e);
        }
    }

    private BattleCastContext Context(IBattleCastSource? source, BattleRoleInstance? target, bool cantCancel) => new()
    {
        CastSource = source,
        CastRole = role,
        TargetRole = target,
        CardLevel = role.Level,
        // The dead are on their bench already; they act where they fell.
        TargetPos = role.Stat.IsDead ? new(role.LastBattlePos.x, role.LastBattlePos.z) : role.Transform.Position,
        IgnoreTrigger = true,
        CantCancel = cantCancel,
    };
}

/// <summary>What a trigger waits for, and what it does then.</summary>
/// <param name="Key">One of <see cref="BattleTriggerKey"/>, or "timer:" and its seconds.</param>
/// <param name="ExecuteCmd">A script.</param>
public readonly record struct BattleTriggerContext(string Key, string? ExecuteCondition, string ExecuteCmd);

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
