/*
 * Keeps the triggers bound to a role and sets them off, with time or on an event. Timers lie in
 * one list, which OnUpdate drives; event triggers lie in lists by key. The methods named for
 * events all come down to the private Fire, which runs the list of its key in the order of
 * binding, and those for damage pass through Hit, which may fire a second, narrower key. A trigger
 * stays until its source is taken out by RemoveTrigger, or until Reset clears the way for the
 * talents.
 */
namespace K7.BattleSystem;

/// <summary>A role's triggers. Whoever makes something happen to the role tells it here.</summary>
public sealed class BattleRoleTriggerSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    private readonly List<BattleTriggerInstance> timerTriggers = [];
    /// <summary>
    /// A key gets its list with the first trigger bound to it, so a missing key only means that
    /// nobody listens.
    /// </summary>
    private readonly Dictionary<string, List<BattleTriggerInstance>> stateTriggers = [];

    public void AddTimerTrigger(BattleTriggerInstance triggerInstance) => timerTriggers.Add(triggerInstance);

    public void AddStateTrigger(string key, BattleTriggerInstance triggerInstance)
    {
        if (!stateTriggers.TryGetValue(key, out var bound))
        {
            // Checked when a key has no list yet. An unknown key has to fail here, at binding,
            // because Fire would pass over it in silence.
            if (!BattleTriggerKey.All.Contains(key))
                throw new KeyNotFoundException($"没有触发时机“{key}”");
            stateTriggers.Add(key, bound = []);
        }
        bound.Add(triggerInstance);
    }

    /// <summary>In the order of the source's script.</summary>
    internal List<BattleTriggerInstance> TimersOf(IBattleCastSource castSource) =>
        timerTriggers.FindAll(trigger => trigger.BindCastSource == castSource);

    /// <summary>Forgets all triggers of events, and the timers of talents, which are about to be bound again.</summary>
    internal void Reset()
    {
        // The lists are dropped, not emptied: an event that is just being fired runs on through
        // the list that it holds.
        stateTriggers.Clear();
        // BindTalents gives its scripts no source, so null marks the timers of talents. Timers
        // with a source stay.
        timerTriggers.RemoveAll(static trigger => trigger.BindCastSource is null);
    }

    /// <summary>The source has ended: its "end" triggers fire for the last time.</summary>
    public void RemoveTrigger(IBattleCastSource castSource)
    {
        timerTriggers.RemoveAll(trigger => trigger.BindCastSource == castSource);
        if (stateTriggers.TryGetValue(BattleTriggerKey.End, out var endings))
        {
            // FindAll makes a copy, so an end trigger may bind or remove others while it runs. The
            // source is taken out of the lists only afterwards; done earlier, its end triggers
            // would be gone before they could fire.
            foreach (var trigger in endings.FindAll(trigger => trigger.BindCastSource == castSource))
                trigger.ExecuteTrigger(cantCancel: true);
        }
        foreach (var bound in stateTriggers.Values)
            bound.RemoveAll(trigger => trigger.BindCastSource == castSource);
    }

    public void OnUpdate(float dt)
    {
        // Only timers stop for the dead. Events aren't held back in this class, so OnDie still
        // reaches the triggers of a role that has just died.
        if (_role.Stat.IsDead)
            return;
        // The count is taken once: a timer added during the pass first runs in the next one. The
        // second check keeps the index valid if a trigger removes timers meanwhile.
        for (int i = 0, count = timerTriggers.Count; i < count && i < timerTriggers.Count; i++)
            timerTriggers[i].OnUpdate(dt);
    }

    // Of its own casts
    public void OnSkill() => Fire(BattleTriggerKey.OnSkill);
    public void AfterSkill() => Fire(BattleTriggerKey.AfterSkill);
    public void AfterActiveSkill() => Fire(BattleTriggerKey.AfterActiveSkill);
    public void AfterSelfActiveSkill() => Fire(BattleTriggerKey.AfterSelfActiveSkill);
    public void AfterSelfActiveSub() => Fire(BattleTriggerKey.AfterSelfActiveSub);
    public void AfterSelfActiveAoyi() => Fire(BattleTriggerKey.AfterSelfActiveAoyi);
    public void AfterSelfActiveDart() => Fire(BattleTriggerKey.AfterSelfActiveDart);
    public void AfterSelfSkill() => Fire(BattleTriggerKey.AfterSelfSkill);

    // Of everybody's casts on a side
    public void AfterFriendSkill() => Fire(BattleTriggerKey.AfterFriendSkill);
    public void AfterEnemySkill() => Fire(BattleTriggerKey.AfterEnemySkill);
    public void AfterFriendActiveSkill() => Fire(BattleTriggerKey.AfterFriendActiveSkill);
    public void AfterEnemyActiveSkill() => Fire(BattleTriggerKey.AfterEnemyActiveSkill);

    /// <summary>
    /// No key for skills is passed, so damage of type 0 or 2 fires OnDamage alone.
    /// </summary>
    public void OnDamage(BattleRoleInstance dmgHitRole, in BattleCastContext castContext, int damageType) =>
        Damage(BattleTriggerKey.OnDamage, BattleTriggerKey.OnCommonDamage, null, dmgHitRole, castContext, damageType);

    public void AfterDamage(BattleRoleInstance dmgHitRole, in BattleCastContext castContext, int damageType) => Damage(
        BattleTriggerKey.AfterDamage, BattleTriggerKey.AfterCommonDamage, BattleTriggerKey.AfterSkillDamage, dmgHitRole, castContext, damageType);

    public void OnDodgeCommonAttack(BattleRoleInstance dmgHitRole, in BattleCastContext castContext) =>
        Fire(BattleTriggerKey.OnDodgeCommonAttack, castContext.CastSource, dmgHitRole, true);

    /// <summary>
    /// BeHit calls this before the shield or the hit points change.
    /// </summary>
    public void OnBeHit(BattleRoleInstance dmgSrcRole, in BattleCastContext castContext, int damageType) =>
        Hit(BattleTriggerKey.OnHit, BattleTriggerKey.OnCommonHit, null, dmgSrcRole, castContext, damageType);

    /// <summary>
    /// By now BeHit has changed shield and hit points but hasn't called CheckDeath, so a role with
    /// no hit points left may not be dead yet.
    /// </summary>
    public void AfterBeHit(BattleRoleInstance dmgSrcRole, in BattleCastContext castContext, int damageType) =>
        Hit(BattleTriggerKey.AfterHit, BattleTriggerKey.AfterCommonHit, null, dmgSrcRole, castContext, damageType);

    /// <summary>
    /// CheckDeath cancels the role's skill commands right after this call, so what these triggers
    /// queue must be marked as not cancellable.
    /// </summary>
    public void OnDie(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnDie, targetRole);
    public void OnEnemyDie(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnEnemyDie, targetRole);
    public void OnFriendDie(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnFriendDie, targetRole);
    public void OnFriendSub(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnFriendSub, targetRole);
    public void OnEnemySub(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnEnemySub, targetRole);
    public void OnFriendDrop(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnFriendDrop, targetRole);
    public void OnEnemyDrop(BattleRoleInstance targetRole) => Fire(BattleTriggerKey.OnEnemyDrop, targetRole);

    /// <summary>For good: what it queues can't be cancelled.</summary>
    internal void Fire(string key, BattleRoleInstance target) => Fire(key, null, target, true);

    internal void Fire(string key, IBattleCastSource source) => Fire(key, source, null, true);

    /// <summary>
    /// For the events of casts, which carry neither source nor target. What they queue can still be
    /// cancelled.
    /// </summary>
    private void Fire(string key) => Fire(key, null, null, false);

    /// <summary>
    /// If three are bound and the first binds a fourth, that one waits for the next event. If the
    /// first removes the other two, the loop ends after it.
    /// </summary>
    private void Fire(string key, IBattleCastSource? source, BattleRoleInstance? target, bool cantCancel)
    {
        if (!stateTriggers.TryGetValue(key, out var bound))
            return;
        // What is bound by one of them is too late for this event.
        for (int i = 0, count = bound.Count; i < count && i < bound.Count; i++)
            bound[i].ExecuteTrigger(source, target, cantCancel);
    }

    /// <summary>The unseen caster of a team's cards has no triggers of damage.</summary>
    private void Damage(string key, string common, string? skill, BattleRoleInstance target, in BattleCastContext cast, int damageType)
    {
        if (_role != _role.Team.CardSystem.VirtualCaster)
            Hit(key, common, skill, target, cast, damageType);
    }

    /// <summary>
    /// The general key fires first, for every type. AfterDamage with type -1 goes on to
    /// AfterCommonDamage, with type 0 to AfterSkillDamage, and with type 1 it ends there.
    /// </summary>
    private void Hit(string key, string common, string? skill, BattleRoleInstance other, in BattleCastContext cast, int damageType)
    {
        Fire(key, cast.CastSource, other, true);
        if (damageType is -2 or -1)
            Fire(common, cast.CastSource, other, true);
        else if (damageType is 0 or 2 && skill is not null)
            Fire(skill, cast.CastSource, other, true);
    }
}
