using K7Engine;
using QinglanValley;

namespace RV58.Roguelike;

/// <summary>The map of a journey. The player chooses one event after another, until he pauses or the journey is over.</summary>
public sealed class RoguelikeMainPanel : UIWindow
{
    private const string Stage = "Stage", Music = "musics/journey.ogg";

    public Button m_CloseButton = null!;
    public Button m_CardButton = null!;
    public Label m_CurrentRoundText = null!;
    public Label m_HealthText = null!;
    public Label m_MoneyText = null!;

    /// <summary>The map. Its first child holds the places: 1 to 9, and 0 for what has found none.</summary>
    public Transform m_MapPos = null!;

    public Transform m_ImportantEventContent = null!;
    public Transform m_TreasureContent = null!;
    public Image m_MapImage = null!;

    public RoguelikeEventItemUI m_MapEventItemPrefab = null!;
    public SceneObject m_ImportantEventItemPrefab = null!;
    public RoguelikeTreasureItemUI m_TreasureItemPrefab = null!;
    public RoguelikeCompanionUI CompanionTemplate { get; set; } = null!;

    /// <summary>What the journey is called.</summary>
    public Label RecordName { get; set; } = null!;

    /// <summary>How far the way to the next important round is.</summary>
    public Image Way { get; set; } = null!;
    public Label WayText { get; set; } = null!;

    public Transform Companions { get; set; } = null!;

    /// <summary>The journey's record, set before <see cref="Show()"/>.</summary>
    [NotAuthored] public RecordBean _Record = null!;

    private readonly RoguelikeLogic _logic = RoguelikeLogic.Instance;
    private Action? m_OnClose;
    private bool isBusy;

    public void Show()
    {
        Bind();
        Refresh();
        _logic.SetFinishCallback(Finish);
        // He left when he had won.
        if (_logic.GetMapEvents().Find(placed => placed.CurEventKey == _logic._roguelikeRuntimeData.WonEvent) is { } won)
            Play(won).CatchAndLog();
    }

    /// <summary>All that the player sees of the journey.</summary>
    public void Refresh()
    {
        RefreshInfo();
        ShowMap();
    }

    /// <param name="onClose">The player has left the journey, for now or for good.</param>
    public void SetCloseCallback(Action? onClose) => m_OnClose = onClose;

    public void Bind()
    {
        m_CloseButton.BindButton(OnCloseBtnClick);
        m_CardButton.BindButton(OnTeamBtnClick);
        RecordName.Text = _Record.showname ?? "";
        if (World.Current.Assets.Get<Sprite>($"{ConStr.RoguelikePath}{_Record.pic}.png") is { } map)
            m_MapImage.Sprite = map;
    }

    /// <summary>Clears the map, and shows all that stands beside it.</summary>
    public void RefreshInfo()
    {
        AudioManager.Instance?.PlayBGM(Music);
        foreach (var place in m_MapPos.Children[0].Children)
            place.ClearChildren();
        ShowWay();
        ShowTeam();
        m_CurrentRoundText.Text = _logic.GetCurRoundText();
    }

    /// <summary>Who is on the way, how well they are, and what they carry.</summary>
    public void ShowTeam()
    {
        m_TreasureContent.ClearChildren();
        foreach (var key in _logic._roguelikeRuntimeData.Treasures)
            if (ConfigTable.Get<RoguelikeTreasureBean>(key) is { } row)
                m_TreasureItemPrefab.Instantiate(m_TreasureContent).Show(row);
        Companions.ClearChildren();
        foreach (var key in _logic.GetCurrentRoleCards())
            CompanionTemplate.Instantiate(Companions).Show(key, HealthOf(key));
        m_HealthText.Text = $"{_logic.GetHealth()}/{_logic.GetMaxHealth()}";
        m_MoneyText.Text = $"{_logic.GetMoney()}";
    }

    /// <summary>After <see cref="RefreshInfo"/>.</summary>
    public void ShowMap()
    {
        var round = _logic.GetCurRound();
        foreach (var placed in _logic.GetMapEvents())
            if (ConfigTable.Get<RoguelikeEventBean>(placed.CurEventKey!) is { } row)
                m_MapEventItemPrefab.Instantiate(m_MapPos.Children[0].Children[placed.Pos]).Show(
                    row, placed.BeginRound + placed.ExistedRound - round, _logic.IsImportantRound(round), () => OnEventClick(placed));
    }

    /// <summary>One event at a time, and none for a team without heroes.</summary>
    public void OnEventClick(FakeRoguelikeEventInstance placed)
    {
        if (isBusy)
            return;
        if (_logic.GetCurrentRoleCards().Count > 0)
        {
            Play(placed).CatchAndLog();
            return;
        }
        UITools.DisplayPopInfo("没有侠客上阵", PopKind.Refusal);
        OnTeamBtnClick();
    }

    public void OnTeamBtnClick() => ShowTeamPanel();

    public void OnCloseBtnClick()
    {
        if (isBusy)
            return;
        UITools.BlockUIConnectTask(async () =>
        {
            Leave();
            await _logic.PauseGame();
            m_OnClose?.Invoke();
        });
    }

    /// <summary>The journey is over.</summary>
    public void Finish()
    {
        Leave();
        m_OnClose?.Invoke();
    }

    // A battle brings the scene back as it was.

    protected override void OnVisible()
    {
        ShowStage(false);
        AudioManager.Instance?.PlayBGM(Music);
        // The formation may have changed, and a fight leaves wounds and money.
        if (_Record is not null)
            ShowTeam();
    }

    protected override void OnDespawn()
    {
        ShowStage(true);
        _logic.SetFinishCallback(null);
    }

    private void Leave()
    {
        Close();
        LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_play_lobby_music");
    }

    private void ShowStage(bool isShown)
    {
        foreach (var child in World.Scenes.Find(Stage)?.Transform.Children ?? [])
            child.Owner.Active = isShown;
    }

    private void ShowTeamPanel() => UIManager.Instance.ShowWindow<RoguelikeDeckPanel>()?.ShowTeam(_logic._roguelikeRuntimeData);

    private void ShowWay()
    {
        m_ImportantEventContent.ClearChildren();
        var next = _logic.GetImportantRoundInfo().FirstOrDefault();
        Way.Owner.Active = WayText.Owner.Active = next is not null;
        if (next is null)
            return;
        m_ImportantEventItemPrefab.Instantiate(m_ImportantEventContent).GetBelow<Label>()!.Text = "下次重要事件回合:" + next.round;
        var (round, goal) = (_logic.GetCurRound(), RunText.Int(next.round!));
        Way.Amount = (float)round / goal;
        WayText.Text = $"{round}/{goal}";
    }

    /// <summary>Only wounds that weren't healed are kept.</summary>
    private float HealthOf(string key) => _logic._roguelikeRuntimeData.RoleCardHp.TryGetValue(key, out var left)
        ? Math.Clamp((float)left / _logic.GetMaxHp(key, GameHostApiCtrl.Current!.Root!.Level), 0, 1) : 1;

    private async Task Play(FakeRoguelikeEventInstance placed)
    {
        isBusy = true;
        try
        {
            await _logic.ExcuteEvent(placed, () =>
            {
                // The player has left in the middle of it.
                if (IsDestroyed)
                    return;
                _logic.ExecuteEffect();
                _logic.RefreshEvents();
                Refresh();
                _logic.SaveGame();
            });
        }
        finally
        {
            isBusy = false;
        }
    }
}

/// <summary>An event on the map of a journey.</summary>
public sealed class RoguelikeEventItemUI : Component
{
    private static readonly Color urgent = Color.Parse("#C43A2A");

    public Label m_Name = null!;
    public Label m_Desc = null!;
    public Label m_ExistTime = null!;
    public Image m_Image = null!;

    /// <summary>Shown around what nobody can avoid.</summary>
    public SceneObject m_Important = null!;

    /// <param name="rounds">How long it stays.</param>
    public void Show(RoguelikeEventBean row, int rounds, bool isImportant, Action clicked)
    {
        (m_Name.Text, m_Desc.Text, m_ExistTime.Text) = (row.showname ?? "", row.desc ?? "", $"剩余{rounds}回合");
        if (rounds < 2)
            m_ExistTime.Color = urgent;
        m_Important.Active = isImportant;
        if (World.Current.Assets.Get<Sprite>($"{ConStr.RoguelikePath}{row.pic}.png") is { } picture)
        {
            m_Image.Sprite = picture;
            m_Image.Rect.Width = m_Image.Rect.Height * picture.Size.x / picture.Size.y;
        }
        Get<Button>()!.Clicked = clicked;
    }
}

/// <summary>A treasure that the journey has found. A click explains it.</summary>
public sealed class RoguelikeTreasureItemUI : Component
{
    public Image m_Image = null!;
    public Image m_Frame = null!;

    public void Show(RoguelikeTreasureBean row)
    {
        m_Image.Sprite = World.Current.Assets.Get<Sprite>(row.icon!);
        m_Frame.Color = Rarity.ColorOf(RoguelikeOfferUI.QualityOf(row));
        GetBelow<Button>()!.Clicked = () => UITools.ShowHintMessage(row.name ?? "", row.desc ?? "");
    }
}

/// <summary>A hero of the journey's team: his head, and how well he is.</summary>
public sealed class RoguelikeCompanionUI : Component
{
    public Image m_Head = null!;
    public Image m_Health = null!;

    /// <param name="health">What is left of it, from 0 to 1.</param>
    public void Show(string key, float health)
    {
        m_Head.Sprite = CardCovers.Portrait(CardCovers.WithoutStory(key));
        m_Health.Amount = health;
        Get<Button>()!.Clicked = () => UITools.ShowRoguelikeRoleInfo(key);
    }
}

/// <summary>How a journey ended. A click anywhere leaves it.</summary>
public sealed class RoguelikeResultPanel : UIWindow
{
    public Button m_CoverButton = null!;
    public Label m_TitleText = null!;

    public void Show(Action? callback, string title)
    {
        m_TitleText.Text = title;
        m_CoverButton.BindButton(() =>
        {
            Close();
            callback?.Invoke();
        });
    }
}
