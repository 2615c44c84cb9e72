namespace QinglanValley;

/// <summary>A list of heroes or of skills, and one of them in full.</summary>
public abstract class RoleBrowser : UIWindow
{
    // What is shown of the one.
    protected const int Properties = 0, Equipment = 1, Talent = 2, Skill = 3;

    protected readonly List<CardItemUINew> _cardList = [];
    protected CardItemUINew? _currentCard;
    protected int _currentSubPanelIndex;
    private int usualSamples;

    public Button m_BackButton = null!;
    public Toggle m_RoleToggle = null!;
    public Toggle m_SkillToggle = null!;

    /// <summary>The hero's picture, with his name plate.</summary>
    public TurningFigure m_RoleModelParent = null!;
    public SceneObject m_TouchZone = null!;
    public Image m_NameBg = null!;
    public Label m_NameText = null!;

    public SceneObject m_SkillListObject = null!;
    public RolePropertySubPanel m_PropertySubPanel = null!;
    public SkillSubPanel m_SkillSubPanel = null!;
    public Transform m_RoleListParent = null!;

    public override bool IsFullScreen => true;

    protected static GameData GameData => GameHostApiCtrl.Current!.Root!;

    /// <summary>Shows the list of heroes and one of them, the first when he isn't in it.</summary>
    public abstract void ShowRoleInfo(string? roleKey);

    /// <summary>Shows the list of skills and one of them, the first when it isn't in it.</summary>
    public abstract void ShowSkillInfo(string? skillKey);

    /// <summary>Shows what the index says of the one who is chosen.</summary>
    protected abstract void DoShow();

    protected override void RegisterEvent()
    {
        AddUIEvent<string, int>(ClientEventID.OnRoleLevelUp, OnRoleLevelUp);
        AddUIEvent<string, int>(ClientEventID.OnSkillLevelUp, OnSkillLevelUp);
    }

    protected override void OnSpawn()
    {
        RegisterWidget(m_PropertySubPanel);
        RegisterWidget(m_SkillSubPanel);
        m_BackButton.Clicked = Close;
        m_RoleModelParent.TurnIn(m_TouchZone);
        // Here the player may want finer edges than everywhere else. Until he chooses, it is what the settings show.
        usualSamples = World.Screen.Samples;
        World.Screen.Samples = Math.Max(usualSamples, World.Preferences.GetInt("FXAAAntiAliasing", 2));
    }

    protected override void OnDespawn() => World.Screen.Samples = usualSamples;

    public void OnRoleLevelUp(string key, int level) => ShowNewLevel(level);
    public void OnSkillLevelUp(string key, int level) => ShowNewLevel(level);

    public virtual void CheckCardItemDot()
    {
        foreach (var card in _cardList)
            card.GetBelow<DotBinder>(includeInactive: true)?.OnCheckRedDot();
    }

    /// <param name="current">The one that is marked.</param>
    /// <param name="onDeck">Those that stand in the formation.</param>
    /// <param name="choose">A click on one.</param>
    protected void Fill(GameCardType type, IEnumerable<(string Key, int Level)> cards, string? current, ICollection<string> onDeck, Action<string> choose)
    {
        _cardList.Clear();
        _currentCard = null;
        m_RoleListParent.ClearChildren();
        m_RoleListParent.BeginAtTop();
        foreach (var (key, level) in cards)
        {
            var card = UITools.CreateCardItem(type, key, level, null, showAmplifyLevel: true, m_RoleListParent);
            card.SetOnDeck(onDeck.Contains(key));
            card.BindButton(() =>
            {
                choose(key);
                SelectCard(card);
            });
            if (card.GetBelow<DotBinder>(includeInactive: true) is { } dot)
            {
                dot.SetCheckRedDotFunc(() => CommonHelperClient.CanCardLevelUp(key));
                dot.OnCheckRedDot();
            }
            _cardList.Add(card);
            if (key == current)
                SelectCard(card);
        }
        m_RoleListParent.Owner.GetOrAdd<LongList>().RestUnseen();
        m_RoleListParent.Owner.Get<FadeInChildrenHelper>()?.BeginFadeIn();
    }

    /// <summary>Chooses the card at a place in the list, like a player does. Without any there is nothing to show.</summary>
    protected void Choose(int index)
    {
        if (_cardList.Count == 0)
        {
            DoShow();
            return;
        }
        var card = _cardList[Math.Max(0, index)];
        card.m_Button.Click();
        m_RoleListParent.Owner.GetAbove<ScrollView>()?.Show(card.Rect);
    }

    protected void SelectCard(CardItemUINew card)
    {
        _currentCard?.SetSelect(false);
        _currentCard = card;
        card.SetSelect(true);
    }

    protected void ShowName(string? name, string? quality)
    {
        m_NameText.Text = name ?? "";
        m_NameBg.Color = Rarity.ColorOf(quality).WithAlpha(m_NameBg.Color.a);
    }

    protected void ShowModel(string roleKey)
    {
        var model = BattleAssetLoader.Get<RoleModelAsset>(BattleAssetLoader.Get<RoleAsset>(roleKey)?.Model);
        m_RoleModelParent.Show(World.Current.Assets.Get<SceneObject>(model is { HighPrefab: "" } ? model.Prefab : model?.HighPrefab ?? ""));
        m_PropertySubPanel.Accent = m_RoleModelParent.Accent;
    }

    private void ShowNewLevel(int level)
    {
        if (_currentCard is { } card)
        {
            card.Refresh(level);
            card.m_Button.Click();
        }
        CheckCardItemDot();
    }
}
