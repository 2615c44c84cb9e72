using Scripts.GUI;

namespace QinglanValley;

/// <summary>What money buys. Goods, prices and limits are the game host's.</summary>
public sealed class ShopPanel : UIWindow
{
    /// <summary>The shop that is always there.</summary>
    public const string MainShop = "基础商店";

    private const int NoLimit = 999;

    public Button m_BackButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public Toggle[] m_Toggles = null!;
    public RectTransform m_ShopRoot = null!;

    public Label m_NameText = null!;
    public Label m_DescText = null!;
    public Image m_PriceImage = null!;
    public Label m_PriceText = null!;
    public Label m_CountText = null!;
    public Label m_LimitText = null!;
    public Button m_AddButton = null!;
    public Button m_SubButton = null!;
    public Button m_MaxButton = null!;
    public Button m_BuyButton = null!;

    private IReadOnlyList<string> _shopList = [];
    private List<ShopHistory> _shopHistoryList = [];
    private string _shopName = "";
    private ShopItem? _currentShopItem;
    private int _buyCount = 1, _maxBuyCount;
    private Vector2 detailPlace;

    /// <summary>All about one item. It comes in from the right.</summary>
    public CanvasGroup Detail { get; set; } = null!;

    public override bool IsFullScreen => true;

    private int Held => ShopHelper.GetGamedataCurrency(_currentShopItem!, GameHostApiCtrl.Current!.Root!);

    /// <summary>How many the player may buy and can pay.</summary>
    private int MostToBuy => Math.Min(_maxBuyCount, _currentShopItem!.Price > 0 ? Held / _currentShopItem.Price : 0);

    public void Show(IReadOnlyList<string> shops)
    {
        _shopList = shops;
        for (var i = 0; i < shops.Count; i++)
        {
            m_Toggles[i].Owner.Active = true;
            m_Toggles[i].Label!.Text = shops[i];
        }
        if (m_Toggles[0].IsOn)
            Load(shops[0]);
        else
            m_Toggles[0].IsOn = true;
    }

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindBar(GameHostApiCtrl.Current, ["RogueLike货币", "元宝", "金钱"]);
        detailPlace = Detail.Rect.AnchoredPosition;
        for (var i = 0; i < m_Toggles.Length; i++)
        {
            var index = i;
            m_Toggles[i].BindToggle(isOn =>
            {
                if (isOn)
                    Load(_shopList[index]);
            });
        }
        m_AddButton.Clicked = () => Choose(_buyCount + 1);
        m_SubButton.Clicked = () => Choose(_buyCount - 1);
        m_MaxButton.Clicked = () => Choose(MostToBuy);
        m_BuyButton.Clicked = () => UITools.BlockUIConnectTask(Buy);
    }

    private void Load(string shop) => UITools.BlockUIConnectTask(() => RefreshShopItem(shop));

    private async Task RefreshShopItem(string shop)
    {
        if (shop != _shopName)
        {
            Detail.Owner.Active = false;
            m_ShopRoot.BeginAtTop();
        }
        _shopName = shop;
        var api = GameHostApiCtrl.Current!;
        var goods = await api.GetShopList(shop);
        _shopHistoryList = await api.GetShopHistory(shop);
        if (IsDestroyed)
            return;
        m_ShopRoot.ClearChildren();
        foreach (var item in goods)
        {
            var view = UIManager.CreatePrefabInstance<ShopItemUI>(UIManager.TemplateOf("Items/ShopItem"), m_ShopRoot)!;
            view.BindInstance(item, () => RefreshDetailInfo(item));
            view.SoldOut.Active = item.IsLimit() && Bought(item) >= item.LimitValue;
            view.TagCover.Active = !string.IsNullOrEmpty(item.Tag);
            view.Tag.Text = item.Tag ?? "";
        }
    }

    private void RefreshDetailInfo(ShopItem item)
    {
        if (!Detail.Owner.Active)
        {
            Detail.Owner.Active = true;
            Detail.Rect.AnchoredPosition = detailPlace + new Vector2(500, 0);
            _ = Detail.Rect.AnchoredMoveTo(detailPlace, 0.5f).With(Ease.OutBack);
            Detail.Alpha = 0;
            _ = Detail.FadeTo(1, 0.5f);
        }
        _currentShopItem = item;
        _maxBuyCount = item.LimitValue != 0 ? item.LimitValue - Bought(item) : NoLimit;
        var row = Item.GetItem(item.ItemKey);
        m_NameText.Text = row?.showname ?? "";
        m_DescText.Text = row is { type: 2 } ? DescribeCard(item.ItemKey!) : row?.desc ?? "";
        m_DescText.Transform.BeginAtTop();
        m_PriceImage.Sprite = ShopItemUI.PriceIcon(item);
        Choose(1);
    }

    /// <summary>As it is when it is new.</summary>
    private static string DescribeCard(string key) => Gamecard.GetCard(key)?.Type switch
    {
        GameCardType.HERO when BattleAssetLoader.Get<RoleAsset>(key) is { } role => CommonHelperClient.GetRoleInfo(role, 1, 1, 1, 1),
        GameCardType.SKILL when BattleAssetLoader.Get<CardAsset>(key) is { } card => BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(1, card.Desc),
        _ => "",
    };

    private void Choose(int count)
    {
        _buyCount = count;
        var item = _currentShopItem!;
        var (held, price) = (Held, (long)item.Price * count);
        m_PriceText.Text = string.Create(CultureInfo.InvariantCulture, $"{price}/{held}");
        m_CountText.Text = count.ToString(CultureInfo.InvariantCulture);
        var period = item.RefreshType switch { "日" => "每日", "周" => "每周", "月" => "每月", _ => item.IsLimit() ? "永久" : null };
        m_LimitText.Text = period is null ? "无限制" : string.Create(CultureInfo.InvariantCulture, $"{period}限购:{_maxBuyCount}/{item.LimitValue}");
        m_AddButton.Interactable = m_MaxButton.Interactable = count < MostToBuy;
        m_SubButton.Interactable = count > 1;
        m_BuyButton.Interactable = count <= _maxBuyCount && price <= held;
    }

    private async Task Buy()
    {
        if (_buyCount == 0 || !await TransactionHelper.Buy(_currentShopItem!, _shopName, _buyCount) || IsDestroyed)
            return;
        await RefreshShopItem(_shopName);
        if (!IsDestroyed)
            RefreshDetailInfo(_currentShopItem!);
    }

    /// <summary>In the current period.</summary>
    private int Bought(ShopItem item) => _shopHistoryList.Find(entry => entry.ItemPK == item.GetShopPK())?.Count ?? 0;
}

/// <summary>Goods in a shop.</summary>
public sealed class ShopItemUI : Component, ISelectableItem
{
    public BonusItemUI m_BonusItemUI = null!;
    public Image m_PriceImage = null!;
    public Label m_PriceText = null!;

    public SceneObject SoldOut { get; set; } = null!;
    public SceneObject TagCover { get; set; } = null!;

    /// <summary>On the cover of the same name.</summary>
    public Label Tag { get; set; } = null!;

    public void BindInstance(ShopItem item, Action clicked)
    {
        var row = Item.GetItem(item.ItemKey);
        m_BonusItemUI.m_NameText.Text = row?.showname ?? "";
        m_BonusItemUI.ShowPicture(Icon(row), isCard: row is { type: 2 });
        m_BonusItemUI.m_FrameImage!.Sprite = Rarity.FrameOf(row?.quality ?? 1);
        m_PriceImage.Sprite = PriceIcon(item);
        m_PriceText.Text = item.Price.ToString(CultureInfo.InvariantCulture);
        Get<Button>()!.Clicked = clicked;
    }

    public void SetSelect(bool isSelect) => m_BonusItemUI.SetSelect(isSelect);
    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);

    /// <summary>What it is paid with.</summary>
    public static Sprite? PriceIcon(ShopItem item) => item.Currency switch
    {
        "元宝" => StatusIcon("Yuanbao"),
        "金钱" => StatusIcon("Money"),
        var key => Icon(Item.GetItem(key)),
    };

    private static Sprite? StatusIcon(string name) => World.Current.Assets.Get<Sprite>($"Assets/BuildSource/UIResource/Common/StatusBarIcon/{name}.png");
    private static Sprite? Icon(Item? row) => World.Current.Assets.Get<Sprite>($"Assets/BuildSource/Icons_Items/{row?.icon}.png");
}

/// <summary>The way to buy something with what is earned in the game.</summary>
public static class TransactionHelper
{
    /// <summary>True when it was bought and the player has seen what he got; false when he declined or was refused.</summary>
    public static async Task<bool> Buy(ShopItem item, string shopName, int count)
    {
        var api = GameHostApiCtrl.Current!;
        var transaction = await api.CreateTransactionId(shopName, item.Id!);
        if (!await UITools.ShowAsyncMessageBox(
            $"确认订单信息\n商品名称:{Item.GetItem(item.ItemKey)?.showname}\n购买数量:{count}\n商品总价:{ShopHelper.GetCurrencyShowName(item)}×{(long)item.Price * count}"))
        {
            return false;
        }
        var reply = await api.BuyShopItem(shopName, item.Id!, count, transaction);
        if (reply.RetCode != ShopRetCode.Success)
        {
            UITools.DisplayPopInfo("购买失败", PopKind.Refusal);
            return false;
        }
        await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(reply.Bonus ?? []));
        return true;
    }
}
