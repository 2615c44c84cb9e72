using QinglanValley;

namespace RV58.Roguelike;

/// <summary>Offers things to choose one from. There is no other way out, so it doesn't open without any.</summary>
public abstract class RewardChoice : UIWindow
{
    public Transform m_BonusContent = null!;

    protected readonly RoguelikeLogic _logic = RoguelikeLogic.Instance;

    /// <summary>Gives it to the journey.</summary>
    public void GetItem(RoguelikeItemInstance item, Action? callback)
    {
        _logic.Receive(item);
        callback?.Invoke();
    }

    /// <summary>Different things; one with three times the weight comes three times as often.</summary>
    /// <param name="shopGoods">Loses those that were drawn.</param>
    public List<RoguelikeShopItemBean> GetItemsByWeight(List<RoguelikeShopBean> shopGoods, int count) =>
        [.. _logic.DrawByWeight(shopGoods, count, key => _logic.IsConditionTrue(ConfigTable.Get<RoguelikeShopItemBean>(key)?.condition))
            .Select(static goods => ConfigTable.Get<RoguelikeShopItemBean>(goods.key!)!)];

    /// <inheritdoc cref="RoguelikeOffers.SelectIndexByWeight"/>
    public int SelectIndexByWeight(List<int> weights) => _logic.SelectIndexByWeight(weights);

    /// <param name="chosen">Gets the one that the player takes; none when there are none.</param>
    protected void Offer(IReadOnlyCollection<RoguelikeItemInstance> items, RoguelikeOfferUI template, Action<RoguelikeItemInstance?> chosen)
    {
        m_BonusContent.ClearChildren();
        if (items.Count == 0)
        {
            Close();
            chosen(null);
            return;
        }
        foreach (var item in items)
        {
            var row = item.GetBean();
            template.Instantiate(m_BonusContent).Show(row?.name, row?.icon, Describe(item), RoguelikeOfferUI.QualityOf(item), () => GetItem(item, () =>
            {
                Close();
                chosen(item);
            }));
        }
        m_BonusContent.Owner.Get<FadeInChildrenHelper>()?.BeginFadeIn();
    }

    protected abstract string Describe(RoguelikeItemInstance item);
}
