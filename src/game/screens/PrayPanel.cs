/*
 * Pays for a draw of cards with one orb, buying it first when the player has none, and shows what
 * came out. OnClickTenPray runs the whole path: Draw asks the host and unlocks what can be
 * unlocked, then ShowPrayResult fills the slots and Reveal sets each one moving. OnSpawn has to
 * note where the slots rest before the first result, since the animation starts from those places.
 * The back and close buttons look at the tweens of the last result before they let the player go.
 */
namespace QinglanValley;

/// <summary>Draws ten new cards for an orb.</summary>
public sealed class PrayPanel : UIWindow
{
    /// <summary>The item that one prayer takes.</summary>
    public const string Orb = "祈福灵珠";

    /// <summary>Not so far that a card of the lower row falls through the upper one.</summary>
    private const float Falls = 60;

    public Button m_BackButton = null!;
    public Button m_SinglePrayButton = null!;
    public Button m_TenPrayButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;
    public SceneObject m_ResultPanel = null!;
    public RectTransform m_ResultContainer = null!;
    public Button m_CloseResultButton = null!;

    /// <summary>
    /// Two tweens for each card shown, one for its fall and one for its fade. A new result empties
    /// the list first, so the buttons ask only about the cards now on screen.
    /// </summary>
    private readonly List<Tween> arrivals = [];
    /// <summary>
    /// Read once, before anything moves the slots. Taken later, a slot might be caught in mid-fall,
    /// and that height would become its new place.
    /// </summary>
    private Vector2[] places = [];

    /// <summary>Beside the results: how many orbs are left.</summary>
    public Label OrbText { get; set; } = null!;

    public override bool IsFullScreen => true;

    public async Task OnClickTenPray()
    {
        var api = GameHostApiCtrl.Current!;
        if (api.Root!.GetItemCount(Orb) < 1)
        {
            var orb = await api.GetShopItem(ShopPanel.MainShop, Orb);
            if (api.Root.Gold < orb.Price)
            {
                UITools.DisplayPopInfo("无法祈福", PopKind.Refusal);
                return;
            }
            // A logout ends the purchase, and then nobody is here to pray.
            if (!await TransactionHelper.Buy(orb, ShopPanel.MainShop, 1) || IsDestroyed)
                return;
        }
        AudioManager.Instance?.PlayEffect("ui/pray_X10_normal.ogg");
        // The unlocking runs under the same loading screen, so the cards appear only when it is
        // known which are new.
        var (drawn, unlocked) = await UITools.WithLoadingUI(Draw(api), "祈福中……", 1);
        if (drawn.Count == 0)
            UITools.DisplayPopInfo("无法祈福", PopKind.Refusal);
        else if (!IsDestroyed)
            ShowPrayResult(drawn, unlocked);
    }

    protected override void OnSpawn()
    {
        places = [.. m_ResultContainer.Children.ToArray().Select(slot => slot.Owner.Rect.AnchoredPosition)];
        RegisterWidget(m_StatusBarWidget);
        m_StatusBarWidget.BindZhuziBar(GameHostApiCtrl.Current);
        m_BackButton.Clicked = () => AfterAllCards(Close);
        m_SinglePrayButton.Clicked = () => UITools.DisplayPopInfo("暂时没做单抽，还请大侠十连抽吧。");
        m_TenPrayButton.Clicked = () => UITools.BlockUIConnectTask(OnClickTenPray);
        m_CloseResultButton.Clicked = () => AfterAllCards(() => ShowResults(false));
    }

    protected override void OnStart() => LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_pray");

    /// <summary>The new cards, and those of them that the player couldn't play before.</summary>
    private static async Task<(List<string> Drawn, HashSet<string> Unlocked)> Draw(GameHostApi api)
    {
        var drawn = await api.Pray();
        // Keyed by card, not by draw: when a card that was just unlocked comes twice, both copies
        // are marked as new.
        HashSet<string> unlocked = [];
        foreach (var key in drawn)
        {
            // An unknown key is reported but stays among the drawn, so it still takes a slot.
            if (Hero.GetHero(key) is null && Skill.GetSkill(key) is null)
                UITools.DisplayPopInfo($"卡牌{key}不存在！", PopKind.Refusal);
            else if (api.Root!.CanUnlock(key) && await api.UnlockGameCard(key))
                unlocked.Add(key);
        }
        return (drawn, unlocked);
    }

    private void ShowPrayResult(List<string> drawn, HashSet<string> unlocked)
    {
        ShowResults(true);
        arrivals.Clear();
        AudioManager.Instance?.PlayEffect("ui/pray_X10_end.ogg");
        OrbText.Text = GameHostApiCtrl.Current!.Root!.GetItemCount(Orb).ToString(CultureInfo.InvariantCulture);
        if (unlocked.Count > 0)
            AudioManager.Instance?.PlayBeside("ui/ring.wav");
        // The slots set the limit: spare ones are hidden, and cards beyond the last slot are not
        // shown. The delay grows by 0.2 a card, so the sixth, at i = 5, waits 1.
        for (var i = 0; i < places.Length; i++)
        {
            var slot = m_ResultContainer.Children[i].Owner;
            slot.Active = i < drawn.Count;
            if (slot.Active)
                Reveal(slot, drawn[i], unlocked.Contains(drawn[i]), places[i], delay: 0.2f * i);
        }
    }

    private void Reveal(SceneObject slot, string key, bool isNew, Vector2 place, float delay)
    {
        var row = Gamecard.GetCard(key);
        slot.Find("Image")!.Get<Image>()!.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/Pray/{key}_抽卡.png");
        slot.Find("TextName")!.Get<Label>()!.Text = row?.showname ?? key;
        slot.Find("Frame")!.Get<Image>()!.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/UIResource/PrayPanel/{row?.quality ?? "N"}.png");
        slot.Find("New")!.Active = isNew;
        // The best cards shine.
        slot.Find("Glow")!.Active = row?.quality is "SR" or "SSR";
        slot.Find("Glow")!.Get<Image>()!.Color = row?.quality == "SSR" ? new(1, 0.72f, 0.3f) : new(0.72f, 0.42f, 0.88f);

        slot.Rect.AnchoredPosition = place + new Vector2(0, Falls);
        arrivals.Add(slot.Rect.AnchoredMoveTo(place, 0.5f).After(delay).Then(() =>
        {
            if (row?.quality == "SSR")
                AudioManager.Instance?.PlayBeside("ui/reward_ssr.ogg");
        }));
        var group = slot.Get<CanvasGroup>()!;
        // Transparent at once, not when the delay is over, or the card would be seen waiting off
        // its place.
        group.Alpha = 0;
        arrivals.Add(group.FadeTo(1, 0.5f).After(delay));
    }

    /// <summary>Nobody leaves before he has seen what he drew: the first click only brings the rest of the cards.</summary>
    private void AfterAllCards(Action leave)
    {
        // Before the first draw the list is empty, so nothing plays and the click leaves at once.
        if (arrivals.Exists(static card => card.IsPlaying))
            arrivals.ForEach(static card => card.Finish());
        else
            leave();
    }

    private void ShowResults(bool isShown)
    {
        m_ResultPanel.Active = isShown;
        m_TenPrayButton.Label!.Text = isShown ? "再祈一次" : "十连祈福";
    }
}
