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
