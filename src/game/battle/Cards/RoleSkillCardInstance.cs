/*
 * Gives cards that cast a role's skill their shared checks and a way to stop the role, and builds
 * the dart card on them. A dart is playable while it has uses left and its role allows cards. When
 * it executes, it leaves the executing pile, is accounted for by the team's card system,
 * interrupts its role and queues the skill at the chosen point.
 */
namespace K7.BattleSystem;

/// <summary>A card that makes its role cast a skill.</summary>
public abstract class RoleSkillCardInstance(
    BattleInstance battle, BattleCardType type, BattleRoleInstance role, BattleSkillInstance? skill)
    : BattleCardInstanceBase(battle, type, role.Team, role.Key, role.Level, skill?.Key ?? "")
{
    public BattleSkillInstance? BindSkill { get; } = skill;

    /// <summary>Whatever the role does, it drops it.</summary>
    protected void Interrupt(BattleRoleInstance role)
    {
        role.Stat.SetBlock(0, true, false);
        role.Stat.IsCollider = true;
        role.Movement.StopMove();
        _battle.CommandSystem.CancelRoleSkillCmds(role.Id, false, null);
        _battle.View.RoleStopTimeline(role);
    }

    /// <summary>
    /// Checked again at execution, since the role may have died or left the field after the card
    /// was paid.
    /// </summary>
    protected bool CanExecute =>
        State == CardState.InExecutingQueue && BindSkill is not null && BindRole is { Stat.IsDead: false } && BindTeam.FightingRoleList.Contains(BindRole);
}

/// <summary>A skill that a fighting role can cast so many times. Scripts may hand out extra ones.</summary>
public sealed class DartCardInstance : RoleSkillCardInstance
{
    public DartCardInstance(BattleInstance battle, BattleRoleInstance role, BattleSkillInstance? skill, bool isExtra = false)
        : base(battle, BattleCardType.RoleDartCard, role, skill)
    {
        BindRole = role;
        IsExtra = isExtra;
        TakeFrom(skill);
        // Without a skill the count is 0, so IsRoleReady keeps the card from being played.
        UsageCount = skill?.Count ?? 0;
        RefreshCard();
    }

    public bool IsExtra { get; }

    protected override bool IsRoleReady => UsageCount > 0 && BindRole!.Stat.IsCardUseable;

    public override void RefreshCard() => ShowName = BindSkill?.Key ?? "";

    protected override void ShowAim() => _battle.View.ShowIndicator(this, BattleViewCalls.Indicator.Point);

    protected override void DoExecute()
    {
        if (!CanExecute)
            return;
        var role = BindRole!;
        Begin();
        BindTeam.CardSystem.ExecutingPile.Remove(this);
        // An extra card on its last use is handed to ExtraDartCardToDartCard; with two uses left,
        // it goes through CostMovementCard like an ordinary one.
        if (IsExtra && UsageCount < 2)
            BindTeam.CardSystem.ExtraDartCardToDartCard(role);
        else
            BindTeam.CardSystem.CostMovementCard(this);
        // Must come before the new skill is queued, as it cancels the role's skill commands and
        // could take the new one with them.
        Interrupt(role);
        role.AI.AddSkillToActionQueue(BindSkill, ExecuteCast.TargetPos);
    }

    /// <summary>A team without a player never plays one.</summary>
    public override int AiThinking(out BattleCastContext castContext)
    {
        // The cast is filled in although the score of 0 keeps it from being chosen.
        castContext = new() { CastSource = BindSkill, CastRole = BindRole, CardLevel = Level };
        return 0;
    }
}
