using QinglanValley;

namespace RV58.Roguelike;

/// <summary>The pedlar on the way. What he has is drawn once, when he opens his pack.</summary>
public sealed class RoguelikeShopPanel : UIWindow
{
    private const int Goods = 8, Treasures = 3;
    private const string Greeting = "消耗金币购买强化道具!", Sold = "已售罄", TooPoor = "钱不够";

    public Button m_CloseBtn = null!;
    public Label m_Moneytext = null!;

    /// <summary>What the shop is called. Older windows of mods have no place for it.</summary>
    public Label? TitleText { get; set; }
    public Transform m_GoodsContent = null!;
    public RoguelikeOfferUI m_GoodsItemPrefab = null!;

    /// <summary>What the pedlar says.</summary>
    public Label m_MarkedText = null!;
    public Image m_bossImage = null!;

    public Toggle m_TreasureBtn = null!;
    public Toggle m_GoodsBtn = null!;

    /// <summary>All about the chosen one, with the way to buy it.</summary>
    public SceneObject m_BonusDescPanel = null!;
    public RoguelikeOfferUI m_BonusDescItem = null!;
    public Button m_BuyBtn = null!;
    public Button m_CancelBtn = null!;

    private readonly RoguelikeLogic _logic = RoguelikeLogic.Instance;
    private readonly List<RoguelikeItemInstance> _SellGoods = [];
    private readonly List<string> _SellTreasures = [];
    private Dictionary<RoguelikeItemInstance, int> _ShopGoods = [];
    private Dictionary<string, int> _ShopTreasures = [];
    private RoguelikeOfferUI? chosen;

    /// <param name="recordKey">What the shop deals in: see <see cref="RoguelikeOffers"/>.</param>
    /// <param name="callback">The player has left.</param>
    /// <param name="name">Of the shop, when it isn't the pedlar's pack.</param>
    public void ShowGoods(string recordKey, Action? callback, string? name = null)
    {
        if (name is not null)
            TitleText?.Text = name;
        if (World.Current.Assets.Get<Sprite>("Assets/BuildSource/CardCover/rez.png") is { } pedlar)
            m_bossImage.Sprite = pedlar;
        RefreshInfo();
        (_ShopGoods, _ShopTreasures) = (_logic.GenerateShopItems(recordKey, Goods), _logic.GenerateShopItemsTreasures(recordKey, Treasures));
        (m_GoodsBtn.Owner.Active, m_TreasureBtn.Owner.Active) = (_ShopGoods.Count > 0, _ShopTreasures.Count > 0);
        if (_ShopGoods.Count == 0 && !m_TreasureBtn.IsOn)
            m_TreasureBtn.IsOn = true;
        else
            ShowGoodsCard();
        m_CloseBtn.BindButton(() =>
        {
            Close();
            callback?.Invoke();
        });
    }

    public void ShowGoodsCard()
    {
        Clear();
        foreach (var (item, cost) in _ShopGoods)
        {
            var row = item.GetBean()!;
            ShowItem(_SellGoods.Contains(item), row.icon, row.name, cost, RoguelikeOfferUI.Describe(item), RoguelikeOfferUI.QualityOf(item), item.Trigger, () =>
            {
                _logic.AddBuyItemLog(item);
                _SellGoods.Add(item);
            });
        }
    }

    public void ShowTreasures()
    {
        Clear();
        foreach (var (key, cost) in _ShopTreasures)
        {
            var row = ConfigTable.Get<RoguelikeTreasureBean>(key)!;
            ShowItem(_SellTreasures.Contains(key), row.icon, row.name, cost, row.desc ?? "", RoguelikeOfferUI.QualityOf(row), row.trigger, () =>
            {
                _logic._roguelikeRuntimeData.Treasures.Add(key);
                _SellTreasures.Add(key);
            });
        }
    }

    public void RefreshInfo() => m_Moneytext.Text = $"{_logic.GetMoney()}";

    /// <summary>What it does comes first: it may bring money, too.</summary>
    public void BuyItem(TriggerDelegate[] trigger, int cost, Action? callback)
    {
        _logic.AddTriggers(trigger);
        _logic.TryChangeMoney(-cost);
        m_MarkedText.Text = "购买成功";
        RefreshInfo();
        callback?.Invoke();
    }

    protected override void OnSpawn()
    {
        m_TreasureBtn.BindToggle(isOn => Turn(isOn, ShowTreasures));
        m_GoodsBtn.BindToggle(isOn => Turn(isOn, ShowGoodsCard));
        m_BonusDescPanel.Active = false;
        m_CancelBtn.BindButton(LayBack);

        static void Turn(bool isOn, Action show)
        {
            if (isOn)
                show();
        }
    }

    private static void SetSell(RoguelikeOfferUI view) => view.m_SoldOut!.Active = true;

    private void Clear()
    {
        LayBack();
        m_GoodsContent.ClearChildren();
        m_GoodsContent.BeginAtTop();
    }

    /// <summary>Nothing is chosen any more, and the pedlar names no price.</summary>
    private void LayBack()
    {
        HideBuyPanel();
        m_MarkedText.Text = Greeting;
    }

    private void ShowItem(bool isSold, string? icon, string? name, int cost, string desc, string quality, TriggerDelegate[] trigger, Action bought)
    {
        var view = m_GoodsItemPrefab.Instantiate(m_GoodsContent);
        view.Show(name, icon, desc, quality, () =>
        {
            if (view.m_SoldOut!.Active)
                m_MarkedText.Text = Sold;
            else
                ShowBuyPanel(view, icon, name, cost, desc, () => BuyItem(trigger, cost, () =>
                {
                    bought();
                    SetSell(view);
                    HideBuyPanel();
                }));
        });
        view.m_Price!.Text = $"{cost}";
        if (isSold)
            SetSell(view);
    }

    private void ShowBuyPanel(RoguelikeOfferUI view, string? icon, string? name, int cost, string desc, Action buy)
    {
        HideBuyPanel();
        chosen = view;
        view.m_Chosen!.Active = true;
        m_MarkedText.Text = $"此物只需{cost}金币";
        m_BonusDescPanel.Active = true;
        m_BonusDescItem.Show(name, icon, desc, null, static () => { });
        m_BuyBtn.BindButton(() =>
        {
            if (_logic.GetMoney() >= cost)
            {
                buy();
                return;
            }
            m_MarkedText.Text = TooPoor;
            UITools.DisplayPopInfo(TooPoor, PopKind.Refusal);
        });
    }

    private void HideBuyPanel()
    {
        m_BonusDescPanel.Active = false;
        if (chosen.Alive() is { } last)
            last.m_Chosen!.Active = false;
        chosen = null;
    }
}
