/*
 * Lets a role cast an ultimate through the team's deck. The constructor takes cost, cooldown and
 * kind of cast from the skill. Once the card is paid and its delay is over, DoExecute puts it away
 * and queues the skill with the role's AI, which does the casting. For teams without a player,
 * AiThinking looks for a target and returns a score, where 0 means not now.
 */
namespace K7.BattleSystem;

/// <summary>An ultimate of a role. It goes through the team's deck like a skill card.</summary>
public sealed class AoyiCardInstance : RoleSkillCardInstance
{
    public AoyiCardInstance(BattleInstance battle, BattleRoleInstance role, BattleSkillInstance? skill)
        : base(battle, BattleCardType.RoleAoyiCard, role, skill)
    {
        BindRole = role;
        TakeFrom(skill);
        RefreshCard();
    }

    protected override bool IsRoleReady => BindRole!.Stat is { IsFighting: true, IsAoyiUseable: true };

    public override void RefreshCard() => ShowName = BindSkill?.Name ?? "";

    protected override void DoExecute()
    {
        // The card stays in the executing queue when this fails, so a later pass can try again.
        if (!CanExecute)
            return;
        var role = BindRole!;
        Begin();
        _battle.View.RoleShowStateText(role, BindSkill!.Name);
        // Comes after Begin, because both set State and the pile's state has to be the one that
        // lasts.
        BindTeam.CardSystem.PutAway(this);
        Interrupt(role);
        switch (CastType)
        {
            case SkillCastType.ON_POINT or SkillCastType.ON_POINT_LINE:
                role.AI.AddSkillToActionQueue(BindSkill, ExecuteCast.TargetPos);
                break;
            case SkillCastType.SEL_FRIEND or SkillCastType.SEL_ENEMY or SkillCastType.SEL_RANGE_FRIEND or SkillCastType.SEL_RANGE_ENEMY:
                role.AI.AddSkillToActionQueue(BindSkill, ExecuteCast.TargetRole);
                break;
            default:
                // Where the role stands when the card takes effect, not when it was paid.
                role.AI.AddSkillToActionQueue(BindSkill, role.Transform.Position);
                break;
        }
        RefreshCard();
        _battle.StatisticsSystem.UsageCountMap.AddIfWatched(role.Id, 1);
    }

    /// <summary>
    /// Bench rule by example: with a limit of 3, five heroes alive and two fighting, 2 is below
    /// min(5, 3), so the answer is 0. With only two alive, min(2, 3) is met and the card may bid.
    /// </summary>
    public override int AiThinking(out BattleCastContext castContext)
    {
        castContext = new() { CastSource = BindSkill, CastRole = BindRole, CardLevel = Level };
        if (State != CardState.OnHand || CDTimer > 0 || BindRole is not { Stat.IsFighting: true } role || BindSkill is not { } skill)
            return 0;
        // While heroes who could fight wait on the bench, rage is for them.
        if (BindTeam.FightingHeroCount < Math.Min(BattleTeamRoleUtility.GetAliveHeroCount(BindTeam), _battle.ConfigAsset.SubRoleLimit))
            return 0;
        CastType = skill.CastType;
        switch (CastType)
        {
            case SkillCastType.NONE or SkillCastType.IN_PLACE:
                castContext.TargetPos = role.Transform.Position;
                break;
            case SkillCastType.ON_POINT:
                // Nobody in reach means no bid at all.
                if (FirstInReach(_battle.RoleHelper.GetFightingEnemies(BindTeam.Id)) is not { } there)
                    return 0;
                castContext.TargetPos = there.Transform.Position;
                break;
            case SkillCastType.SEL_ENEMY or SkillCastType.SEL_RANGE_ENEMY or SkillCastType.SEL_ALL_ENEMY:
                if ((castContext.TargetRole = FirstInReach(_battle.RoleHelper.GetFightingEnemies(BindTeam.Id))) is null)
                    return 0;
                break;
            case SkillCastType.SEL_FRIEND or SkillCastType.SEL_RANGE_FRIEND or SkillCastType.SEL_ALL_FRIEND:
                if ((castContext.TargetRole = FirstInReach(_battle.RoleHelper.GetFightingTeammates(BindTeam.Id))) is null)
                    return 0;
                break;
        }
        // Checked after the target is chosen, since the condition is given the whole cast.
        if (skill.AICondition != "")
        {
            castContext.Condition = skill.AICondition;
            if (!BattleConvertor.CheckCondition(_battle, castContext))
                return 0;
        }
        return CardAIHelper.CalcCardScore(this, _battle, ref castContext);

        // Takes the first in the list's order, not the nearest; a distance equal to CastSize still
        // counts.
        BattleRoleInstance? FirstInReach(List<BattleRoleInstance> roles) =>
            roles.Find(other => other.Transform.DistanceTo(role.Transform.Position) <= skill.CastSize);
    }
}
