namespace QinglanValley;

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
