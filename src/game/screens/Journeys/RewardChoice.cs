using QinglanValley;
using Scripts.GUI;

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

/// <summary>The reward of an event: the player takes one of a few things along.</summary>
public sealed class RoguelikeSelectPanel : RewardChoice
{
    public RoguelikeOfferUI m_SelectItemPrefab = null!;

    /// <param name="condition">What the tags of the things contain.</param>
    /// <param name="callback">Gets the key of the chosen one; empty when there was none to choose.</param>
    public void Show(int count, string condition, Action<string>? callback) => ShowBonusCard(_logic.DrawRewards(count, condition), callback);

    /// <param name="bonus">The keys of the things.</param>
    /// <inheritdoc cref="Show(int, string, Action{string})"/>
    public void Show(IReadOnlyCollection<string> bonus, Action<string>? callback) =>
        ShowBonusCard([.. bonus.Select(key => RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(key, _logic.NextLevel(key)))], callback);

    public void ShowBonusCard(IReadOnlyCollection<RoguelikeItemInstance> bonusList, Action<string>? callback) =>
        Offer(bonusList, m_SelectItemPrefab, chosen => callback?.Invoke(chosen?.Key ?? ""));

    /// <summary>Describes a thing, and of a skill also what its card does.</summary>
    protected override string Describe(RoguelikeItemInstance item) => RoguelikeOfferUI.Describe(item);
}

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

/// <summary>A thing that a journey offers: one of some to choose from, or goods of a shop.</summary>
public sealed class RoguelikeOfferUI : Component
{
    public Image m_Picture = null!;
    public Label m_Name = null!;

    // Not everywhere.
    public Label? m_Desc;
    public Label? m_Price;
    public SceneObject? m_SoldOut;
    public SceneObject? m_Chosen;
    public Image? m_Frame;

    /// <summary>What is pressed; the whole offer unless it has a button of its own.</summary>
    public Button m_Button = null!;

    /// <param name="quality">R, SR or SSR.</param>
    public void Show(string? name, string? icon, string description, string? quality, Action clicked)
    {
        if (m_Frame is not null)
            m_Frame.Color = Rarity.ColorOf(quality);
        m_Name.Text = name ?? "";
        if (m_Desc is not null)
            m_Desc.Text = description;
        if (World.Current.Assets.Find<Sprite>(icon ?? "") is { } sprite)
            m_Picture.Sprite = CardCovers.Square(sprite);
        m_Button.Clicked = clicked;
    }

    /// <summary>The quality of the card which comes, or gets better, with a thing.</summary>
    public static string QualityOf(RoguelikeItemInstance item) =>
        item.Trigger.Select(static trigger => Gamecard.GetCard(CardCovers.WithoutStory(trigger.Argvs[0].Split(',')[0]))?.quality).FirstOrDefault() ?? "R";

    /// <summary>How rare a treasure is.</summary>
    public static string QualityOf(RoguelikeTreasureBean treasure) => treasure.tag switch { "epic" => "SSR", "rare" => "SR", _ => "R" };

    /// <summary>What a player reads about it: of a skill also what its card does.</summary>
    public static string Describe(RoguelikeItemInstance item) =>
        item.GetBean()?.tag?.Contains("skillCards", StringComparison.Ordinal) == true && BattleAssetLoader.Get<CardAsset>(item.Key!) is { } card
            ? $"{item.Desc}\n\n{BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(item.Level, card.Desc)}"
            : item.Desc ?? "";
}
