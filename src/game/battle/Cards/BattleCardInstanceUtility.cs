/*
 * Keeps a card's State in step with the list it is put into, finds a role's cards by their class,
 * and turns lists of cards into the arrays that are sent out.
 */
namespace K7.BattleSystem;

public static class BattleCardInstanceUtility
{
    public static CardInfo[] ToFullInfo(List<BattleCardInstanceBase> list) => [.. list.Select(card => card.ToFullInfo())];
    public static CardInfo[] ToSyncInfo(List<BattleCardInstanceBase> list) => [.. list.Select(card => card.ToSyncInfo())];

    public static int[] ToIdInfo(List<BattleCardInstanceBase> list) => [.. list.Select(card => card.Id)];

    /// <summary>
    /// Doesn't take the card out of the list it was in; the caller has to.
    /// </summary>
    public static void Add(List<BattleCardInstanceBase> list, BattleCardInstanceBase card, CardState state)
    {
        card.State = state;
        list.Add(card);
    }

    /// <summary>
    /// The source must not be the target list itself, as adding to a list while it is enumerated
    /// throws.
    /// </summary>
    public static void AddRange(List<BattleCardInstanceBase> list, IEnumerable<BattleCardInstanceBase> cards, CardState state)
    {
        foreach (var card in cards)
            Add(list, card, state);
    }

    /// <summary>
    /// Only the first match is returned, even when the role has several ultimates in the list.
    /// </summary>
    public static AoyiCardInstance? FindRoleCard(List<BattleCardInstanceBase> list, BattleRoleInstance role) => Find<AoyiCardInstance>(list, role);
    public static DartCardInstance? FindRoleDartCard(List<BattleCardInstanceBase> list, BattleRoleInstance role) => Find<DartCardInstance>(list, role);
    public static RoleSubCardInstance? FindRoleSubCard(List<BattleCardInstanceBase> list, BattleRoleInstance role) => Find<RoleSubCardInstance>(list, role);

    public static void MovetoCostPile(List<BattleCardInstanceBase> list, BattleRoleInstance role, List<BattleCardInstanceBase> costPile)
    {
        // Copied before they are removed, or there would be nothing left to move. Cards of the
        // team have no BindRole and stay.
        AddRange(costPile, list.FindAll(card => card.BindRole == role), CardState.Cost);
        list.RemoveAll(card => card.BindRole == role);
    }

    private static T? Find<T>(List<BattleCardInstanceBase> list, BattleRoleInstance role) where T : BattleCardInstanceBase =>
        list.Find(card => card is T && card.BindRole == role) as T;
}
