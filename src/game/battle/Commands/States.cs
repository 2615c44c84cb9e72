/*
 * Changes how a role may act, move and be found, mostly by setting fields of its Stat and AI
 * modules or calling into them. The commands themselves don't wait: where a state is to end after
 * a time, a battle timer started here sets it back later. SetSearchMode and SetTaunt start no such
 * timer; ResetSearchMode, and SetTaunt with IsTaunt false, are there to undo them.
 */
namespace K7.BattleSystem;

/// <summary>Keeps a role from acting for a time.</summary>
[KXSkillCmd("block")]
public sealed class BlockRole : SkillCmd
{
    /// <summary>In seconds.</summary>
    public string? Dur { get; set; }

    /// <summary>1: even if it is blocked longer already.</summary>
    public int IsForce { get; set; }

    /// <summary>Whether the role's next attack comes later, too.</summary>
    public bool IsBlockAttackTimer { get; set; }

    /// <summary>
    /// Only 1 forces the block; any other number counts as not forced.
    /// </summary>
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Stat.SetBlock(Float(Dur), IsForce == 1, IsBlockAttackTimer);
}

/// <summary>The role may attack at once.</summary>
[KXSkillCmd("cancel_attack_delay")]
public sealed class CancelAttackDelay : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // Without attack skills the role's own attack timer is left as it is, too.
        if (role.Skill.AttackSkills.Length == 0)
            return;
        // Both waits have to go, the cooldown of each attack skill and the role's own timer. Empty
        // places in the array are skipped.
        foreach (var skill in role.Skill.AttackSkills)
            skill?.CDTimer = 0;
        role.Stat.AttackTimer = 0;
    }
}

/// <summary>Lets others stand where the role stands, for a time.</summary>
[KXSkillCmd("collider")]
public sealed class Collider : SkillCmd
{
    public bool IsCollider { get; set; }
    public string? Dur { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        role.Stat.IsCollider = IsCollider;
        // Only taking the collider away is timed. With IsCollider true it is set at once, and Dur
        // is not read.
        if (!IsCollider)
            battle.BattleObservable.Timer(Float(Dur), _ => role.Stat.IsCollider = true);
    }
}

/// <summary>Whatever a role does, it stops, unless it is unstoppable.</summary>
[KXSkillCmd("interrupt")]
public sealed class Interrupt : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (role.Buff.Has("不可阻挡"))
            return;
        // A forced block of 0 seconds takes the place of a longer one, so no earlier block
        // outlasts the interruption.
        role.Stat.SetBlock(0, true, false);
        // The role may have been made passable by Collider; this doesn't wait for that command's
        // timer.
        role.Stat.IsCollider = true;
        role.Movement.StopMove();
        battle.CommandSystem.CancelRoleSkillCmds(role.Id, true, cast.CastSource);
        battle.View.RoleStopTimeline(role);
    }
}

/// <summary>Turns a role into another.</summary>
[KXSkillCmd("replace_role")]
public sealed class ReplaceRoleAsset : SkillCmd
{
    public string? RoleKey { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.ReplaceRoleAsset(RoleKey ?? "");
}

[KXSkillCmd("reset_search_mode")]
public sealed class ResetSearchMode : SkillCmd
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // The mode is read from the asset under the role's own key. If the role or the asset isn't
        // found, nothing changes.
        if (BattleConvertor.GetRoleInstance(battle, cast, Tar) is { } other && BattleAssetLoader.Get<RoleAsset>(other.Key) is { } asset)
            other.AI.SearchMode = asset.SearchMode;
    }
}

[KXSkillCmd("set_search_mode")]
public sealed class SetSearchMode : SkillCmd
{
    public string? Tar { get; set; }
    public SearchEnemyMode searchMode { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        BattleConvertor.GetRoleInstance(battle, cast, Tar)?.AI.SearchMode = searchMode;
}

/// <summary>The role has to fight somebody.</summary>
[KXSkillCmd("set_taunt")]
public sealed class SetTaunt : SkillCmd
{
    /// <summary>Whom, if not the caster.</summary>
    public string? Tar { get; set; }
    public bool IsTaunt { get; set; }

    /// <summary>
    /// A Tar that finds nobody falls back to the caster. With IsTaunt false the forced opponent is
    /// cleared, whoever set it, and Tar is not looked up.
    /// </summary>
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.AI.tauntRole = IsTaunt ? BattleConvertor.GetRoleInstance(battle, cast, Tar) ?? cast.CastRole : null;
}

/// <summary>Nobody finds the role for a time.</summary>
[KXSkillCmd("vanish")]
public sealed class Vanish : SkillCmd
{
    public bool IsVanish { get; set; }
    public float Dur { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        role.Stat.IsVanish = IsVanish;
        // Ends the state after Dur by itself, so a script needs no second command for it.
        battle.BattleObservable.Timer(Dur, _ => role.Stat.IsVanish = false);
    }
}
