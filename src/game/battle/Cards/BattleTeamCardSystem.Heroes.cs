/*
 * Manages the hero's place in DartHandPile, which changes between his sub card, his own dart card
 * and an extra one; the cards come from DartCardPool, and Swap exchanges them.
 */
namespace K7.BattleSystem;

public sealed partial class BattleTeamCardSystem
{
    public void RefreshRoleCard(BattleRoleInstance role)
    {
        BattleCardInstanceUtility.FindRoleCard(HandPile, role)?.RefreshCard();
        BattleCardInstanceUtility.FindRoleSubCard(DartHandPile, role)?.RefreshCard();
        BattleCardInstanceUtility.FindRoleDartCard(DartHandPile, role)?.RefreshCard();
    }

    /// <summary>The hero is gone for good, and his cards with him.</summary>
    public void ForceCostRoleCard(BattleRoleInstance role)
    {
        BattleLogger.CardInfo(DateTime.Now, "Team{0}的{1}阵亡，消耗卡牌《{2}》", _team.Id, role.Key, role.Key);
        // His place goes as well, so later swaps for him find nothing to replace.
        foreach (var pile in (List<BattleCardInstanceBase>[])[HandPile, ExecutingPile, DrawPile, DiscardPile, DartHandPile])
            BattleCardInstanceUtility.MovetoCostPile(pile, role, CostPile);
    }

    // A hero's place holds one card at a time.

    public void DartCardToRoleSubCard(BattleRoleInstance role)
    {
        // Swap comes last in the condition because it already makes the change; without a sub card
        // in the pool it isn't reached.
        if (BattleCardInstanceUtility.FindRoleSubCard(DartCardPool, role) is not { } entry || !Swap(card => card is DartCardInstance, role, entry))
            return;
        RefreshRoleCard(role);
        // The cooldown starts only when a dart card really gave way.
        entry.ResetCDTimer();
    }

    public void RoleSubCardToDartCard(RoleSubCardInstance roleSubCard)
    {
        if (roleSubCard.BindRole is { Stat.IsDead: false } role && BattleCardInstanceUtility.FindRoleDartCard(DartCardPool, role) is { } dart)
            Swap(card => card == roleSubCard, role, dart);
    }

    public void ExtraDartCardToDartCard(BattleRoleInstance role) => SwapDart(role, toExtra: false);

    public void DartCardToExtraDartCard(BattleRoleInstance role) => SwapDart(role, toExtra: true);

    /// <summary>One use less.</summary>
    public void CostMovementCard(DartCardInstance dartCard)
    {
        dartCard.UsageCount--;
        // From 2 uses to 1 it stays on hand, from 1 to 0 it counts as discarded. No pile changes
        // here.
        dartCard.State = dartCard.UsageCount > 0 ? CardState.OnHand : CardState.Discard;
    }

    private void SwapDart(BattleRoleInstance role, bool toExtra)
    {
        // The dead get no exchange.
        if (!role.Stat.IsDead && DartCardPool.Find(card => card is DartCardInstance dart && dart.IsExtra == toExtra && dart.BindRole == role) is { } other)
            Swap(card => card is DartCardInstance dart && dart.IsExtra != toExtra, role, other);
    }

    private bool Swap(Predicate<BattleCardInstanceBase> isMeant, BattleRoleInstance role, BattleCardInstanceBase by)
    {
        var place = DartHandPile.FindIndex(card => card.BindRole == role && isMeant(card));
        if (place < 0)
            return false;
        // Written to the same index, so the order of the places stays. The State of the new card
        // isn't touched.
        DartHandPile[place] = by;
        return true;
    }
}
