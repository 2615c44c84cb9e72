namespace QinglanValley;

/// <summary>
/// What the player owns, at the top of the large windows. It follows his data until the window closes. A click gets more of a thing,
/// or tells what it is for: <c>m_StatusBarWidget.BindNormalBar(GameHostApiCtrl.Current);</c>
/// </summary>
public sealed class StatusBarWidget : UIWindowWidget
{
    private const string Gold = "元宝", Money = "金钱", KeyPiece = "钥匙碎片";

    /// <summary>From left to right.</summary>
    public List<StatusBarItem> m_StatusBarItems = null!;

    private GameHostApi _api = null!;
    private Counter?[] counters = [];

    /// <summary>Gold and money.</summary>
    public void BindNormalBar(GameHostApi? api) => Bind(api, data => [null, Of(data, Gold), Of(data, Money)]);

    /// <summary>One thing that nobody sells.</summary>
    public void BindSingleItemBar(GameHostApi? api, string icon, string itemKey) =>
        Bind(api, data => [null, null, OfItem(data, itemKey, icon, () => UITools.DisplayPopInfo($"怎么获得{itemKey}呢？这是秘密！"))]);

    public void BindLeitaiTicketBar(GameHostApi? api) =>
        Bind(api, data => [OfPlayer(data, "LeitaiTicket", () => data.LeitaiTicket, Tell("leitaiquan")), Of(data, KeyPiece), Of(data, Money)]);

    public void BindChallengeTicketBar(GameHostApi? api) =>
        Bind(api, data => [OfPlayer(data, "ChallengeTicket", () => data.ChallengeTicket, Tell("tili")) with { Suffix = $"/{KeyValuesBean.GetInt("ticket_max")}" }, Of(data, KeyPiece), Of(data, Money)]);

    /// <summary>Orbs for prayers, gold and money.</summary>
    public void BindZhuziBar(GameHostApi? api) =>
        Bind(api, data => [OfItem(data, PrayPanel.Orb, "Orb", OnBuyZhuzi) with { GetsMore = true }, Of(data, Gold), Of(data, Money)]);

    /// <summary>Leaves the bar as it is: nobody can pay yet.</summary>
    public void BindCharge() { }

    /// <param name="api">The player's login.</param>
    /// <param name="keys">元宝, 金钱, 钥匙碎片 or keys of items, one for each place.</param>
    public void BindBar(GameHostApi? api, IReadOnlyList<string> keys) => Bind(api, data => [.. keys.Select(key => Of(data, key))]);

    public void UnBind()
    {
        m_StatusBarItems.ForEach(item => item.UnBind());
        counters = [];
    }

    public void OnBuyMoney() => UITools.BlockUIConnectTask(async () =>
    {
        var (gold, money) = (KeyValuesBean.GetInt("buy_money_gold"), KeyValuesBean.GetInt("buy_money_get"));
        if (!await UITools.ShowMessageBoxAsync($"确定要用{gold}元宝购买{money}金钱吗？"))
            return;
        var answer = await _api.BuyMoney(gold);
        if (answer.RetCode == CommonRetCode.Success)
            UITools.DisplayPopInfo($"获得{money}金钱！", PopKind.Success);
        else
            UITools.DisplayPopInfo(answer.Msg, PopKind.Refusal);
    });

    public void OnAddYuanbao() => UITools.DisplayPopInfo("充值功能暂未开放！");

    public void OnBuyZhuzi() => UITools.BlockUIConnectTask(async () =>
    {
        var orb = await _api.GetShopItem(ShopPanel.MainShop, PrayPanel.Orb);
        if (ShopHelper.GetGamedataCurrency(orb, _api.Root!) < orb.Price)
            UITools.DisplayPopInfo($"购买祈福灵珠需要{orb.Price}元宝,您的元宝不足！", PopKind.Refusal);
        else if (await TransactionHelper.Buy(orb, ShopPanel.MainShop, 1))
            AudioManager.Instance?.PlayEffect("ui/pray_X10_normal.ogg");
    });

    protected override void OnDespawn() => UnBind();

    /// <summary>Without a player the bar stays as it is.</summary>
    private void Bind(GameHostApi? api, Func<GameData, Counter?[]> choose)
    {
        if (api?.Root is not { } data)
            return;
        var chosen = choose(data);
        if (chosen.Length > m_StatusBarItems.Count)
            throw new ArgumentException($"{Owner.Path} has room for {m_StatusBarItems.Count}, not {chosen.Length}");
        UnBind();
        (_api, counters) = (api, chosen);
        for (var i = 0; i < m_StatusBarItems.Count; i++)
        {
            var item = m_StatusBarItems[i];
            item.Owner.Active = i < counters.Length && counters[i] is not null;
            if (!item.Owner.Active)
                continue;
            var counter = counters[i]!;
            counter.Source?.RegisterChangedEvent(counter.Attribute, OnChanged);
            item.Init(counter.Clicked, counter.Icon, () => counter.Source?.UnRegisterChangedEvent(counter.Attribute, OnChanged));
            item.Add.Active = counter.GetsMore;
        }
        Refresh();
    }

    private void OnChanged(Saveable source, string attribute, object? value) => Refresh();

    private void Refresh()
    {
        for (var i = 0; i < counters.Length; i++)
            if (counters[i] is { } counter)
                m_StatusBarItems[i].SetText(string.Create(CultureInfo.InvariantCulture, $"{counter.Amount()}{counter.Suffix}"));
    }

    private Counter Of(GameData data, string key) => key switch
    {
        Gold => OfPlayer(data, nameof(GameData.Gold), () => data.Gold, OnAddYuanbao) with { Icon = "Yuanbao", GetsMore = true },
        Money => OfPlayer(data, nameof(GameData.Money), () => data.Money, OnBuyMoney) with { GetsMore = true },
        KeyPiece => OfPlayer(data, nameof(GameData.KeyPiece), () => data.KeyPiece, Tell("boss_keystore")),
        _ when Item.GetItem(key) is { } row => OfItem(data, key, row.icon!, key == "RogueLike货币" ? Tell("roguelike") : () => UITools.DisplayPopInfo(row.desc ?? "")),
        _ => throw new ArgumentException($"{key} is no currency and no item"),
    };

    private static Counter OfPlayer(GameData data, string attribute, Func<int> amount, Action clicked) => new(attribute, amount, clicked, data, attribute);

    /// <summary>An item that the player doesn't have yet can't tell of changes.</summary>
    private static Counter OfItem(GameData data, string key, string icon, Action clicked) =>
        new(icon, () => data.GetItemCount(key), clicked, data.GetItemByKey(key), nameof(ItemInstance.Count));

    private static Action Tell(string script) => () => LuaExecutor.ExecuteLuaFileSimple("currency/" + script);

    private sealed record Counter(string Icon, Func<int> Amount, Action Clicked, Saveable? Source, string Attribute)
    {
        public string Suffix { get; init; } = "";
        public bool GetsMore { get; init; }
    }
}

/// <summary>How much the player has of something, and a button that gets or explains it.</summary>
public sealed class StatusBarItem : Component
{
    public Image m_Icon = null!;
    public Label m_Text = null!;
    public Button m_Button = null!;

    /// <summary>The sign that a click gets more.</summary>
    public SceneObject Add { get; set; } = null!;

    private Action? m_UnBindAction;

    /// <param name="clicked">What a click does.</param>
    /// <param name="icon">The name of a picture among the icons for these bars: "Money".</param>
    /// <param name="unbind">Ends what keeps the amount up to date.</param>
    public void Init(Action? clicked, string icon, Action? unbind = null)
    {
        m_Icon.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/UIResource/Common/StatusBarIcon/{icon}.png");
        m_Button.Clicked = clicked;
        m_UnBindAction = unbind;
    }

    public void SetText(string text) => m_Text.Text = text;

    public void UnBind()
    {
        m_UnBindAction?.Invoke();
        m_UnBindAction = null;
    }
}
