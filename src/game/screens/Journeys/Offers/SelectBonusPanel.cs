namespace RV58.Roguelike;

/// <summary>The spoils of an event, laid out like the goods of a shop.</summary>
public sealed class SelectBonusPanel : RewardChoice
{
    private const string Common = "common";

    public RoguelikeOfferUI m_BonusItemPrefab2 = null!;

    /// <param name="condition">What the tags of the things contain.</param>
    /// <param name="callback">The player has chosen.</param>
    public void Show(int count, string condition, Action? callback)
    {
        // What is always offered besides stands behind them, and here that is only money.
        var items = _logic.DrawRewards(count, condition).Take(count).Select(item => Again(item.Key!)).ToList();
        if (condition.Contains(Common, StringComparison.Ordinal) && $"money_{_logic.GetCurRound()}" is var money && ConfigTable.Get<RoguelikeShopItemBean>(money) is not null)
            items.Add(Again(money));
        ShowBonusCard(items, callback);
    }

    public void ShowBonusCard(IReadOnlyCollection<RoguelikeItemInstance> bonusList, Action? callback) => Offer(bonusList, m_BonusItemPrefab2, _ => callback?.Invoke());

    protected override string Describe(RoguelikeItemInstance item) => item.Desc ?? "";

    /// <summary>New things begin at level 1 here, whoever joins included.</summary>
    private RoguelikeItemInstance Again(string key) => RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(key, _logic.NextLevel(key));
}
