using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Does what a player asks: he picks up a card, drags it over the field, and drops it on a point, a role or back.</summary>
public static class BattleMessageHandler
{
    /// <summary>One that can't be played at the moment is laid back, or the screen would hold it for good.</summary>
    /// <param name="context">With the card's id.</param>
    public static void TryPlayCard(BattleMessageContext context)
    {
        if (int.TryParse(context.StrData, CultureInfo.InvariantCulture, out var cardId)
            && context.Team.CardSystem.GetCardFromHandPile(cardId).Card is { CanUse: true } card)
            DoPlayCard(context.Team, card);
        else
            CancelPlayCard(context);
    }

    public static void DoPlayCard(BattleTeamInstance team, BattleCardInstanceBase card)
    {
        (team.SelectingCardKey, team.SelectingCardId) = card switch
        {
            FuncCardInstance => (card.BindKey, card.Id),
            RoleSkillCardInstance { BindSkill: var skill } => (skill?.Key ?? "", card.BindRole!.Id),
            RoleSubCardInstance { BindSkill: var skill } => (skill?.Key ?? "", card.BindRole!.Id),
            _ => ("", -1),
        };
        card.OnPlay();
        // Without a question there is no answer that would lay it back.
        if (card.State == CardState.InExecutingQueue)
            (team.SelectingCardKey, team.SelectingCardId) = ("", -1);
    }

    /// <param name="context">With the card's id and a point: "12#(1.5,-2)".</param>
    public static void PreviewCardTargetPoint(BattleMessageContext context)
    {
        var (cardId, point) = Split(context.StrData);
        context.Team.CardSystem.GetCardFromHandPile(cardId).Card?.OnPreview(BattleVectorUtility.ToVector2(point));
    }

    /// <param name="context">With the card's id and a point.</param>
    public static void ConfirmCardTargetPos(BattleMessageContext context)
    {
        var (cardId, point) = Split(context.StrData);
        if (context.Team.CardSystem.GetCardFromHandPile(cardId).Card is { } card)
            DoConfirmCardTargetPos(card, context, BattleVectorUtility.ToVector2(point));
    }

    public static void DoConfirmCardTargetPos(BattleCardInstanceBase card, BattleMessageContext context, Vector2 tarPos) =>
        Play(card, context, null, tarPos);

    /// <param name="context">With the card's id and a role's: "12#3".</param>
    public static void ConfirmCardTargetRole(BattleMessageContext context)
    {
        var (cardId, roleId) = Split(context.StrData);
        if (context.Team.CardSystem.HandPile.Find(card => card.Id == cardId) is { } card
            && context.Battle.RoleHelper.Find(int.Parse(roleId, CultureInfo.InvariantCulture)) is { } role)
        {
            // He may have fallen in the meantime.
            if (role.Stat.IsFighting)
                Play(card, context, role, role.Transform.Position);
            else
                CancelPlayCard(context);
        }
    }

    public static void CancelPlayCard(BattleMessageContext context)
    {
        (context.Team.SelectingCardKey, context.Team.SelectingCardId) = ("", -1);
        context.Battle.View.HideIndicator(context.Team.Id);
    }

    /// <summary>The role's first ultimate, without a card and for nothing.</summary>
    public static void CastAoyi(BattleMessageContext context)
    {
        if (context.Role is { } role && role.Team == context.Team)
            role.AI.AddSkillToActionQueue(role.Skill.Aoyi.FirstOrDefault(), role);
    }

    /// <param name="context">With "1" to let the team play by itself.</param>
    public static void AutoBattle(BattleMessageContext context)
    {
        var wanted = context.StrData == "1";
        if (wanted == context.Team.IsAI)
            return;
        context.Team.IsAI = wanted;
        BattleInfoUtility.FullSync(context.Battle);
    }

    private static void Play(BattleCardInstanceBase card, BattleMessageContext context, BattleRoleInstance? target, Vector2 at)
    {
        card.TryPlay(new BattleCastContext
        {
            CastSource = card.MakeCardSkill(),
            CastRole = context.Team.CardSystem.VirtualCaster,
            TargetRole = target,
            CardLevel = card.Level,
            TargetPos = at,
        });
        CancelPlayCard(context);
    }

    private static (int CardId, string Target) Split(string data)
    {
        var parts = data.Split('#');
        return (int.Parse(parts[0], CultureInfo.InvariantCulture), parts[1]);
    }
}

/// <summary>What a player asks of the battle.</summary>
/// <param name="Role">Whom it is about, if anybody.</param>
public readonly record struct BattleMessageContext(BattleInstance Battle, BattleTeamInstance Team, BattleRoleInstance? Role, string StrData);
