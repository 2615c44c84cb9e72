namespace QinglanValley;

/// <summary>A hero or a skill in a list: portrait, level, and a frame in the colour of its rarity.</summary>
public sealed class CardItemUINew : Component, ISelectableItem
{
    public Label m_Text = null!;
    public Label m_StateText = null!;
    public Button m_Button = null!;
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Frame = null!;
    public SceneObject m_OnDeckObj = null!;

    private Action<int>? m_RefreshAction;

    public GameData? GameData => GameHostApiCtrl.Current?.Root;

    /// <param name="showAmplifyLevel">Shows the levels that an orb adds, too.</param>
    /// <param name="orbInstance">That orb; otherwise the one of the player's active formation.</param>
    public void BindRole(string roleKey, int level, Action? onClick, bool showAmplifyLevel = false, SynchroOrbInstance? orbInstance = null)
    {
        // Roles of stories may share the looks of the player's heroes, and then count as these.
        var key = CardCovers.HasPortrait(roleKey) ? roleKey : CardCovers.WithoutStory(roleKey);
        Bind(key, level, CardCovers.Portrait(key), onClick, showAmplifyLevel, orbInstance);
        var row = Gamecard.GetCard(key);
        m_Frame.Owner.Active = row is not null;
        if (row is not null)
            m_Frame.Color = Rarity.ColorOf(row.quality);
    }

    /// <inheritdoc cref="BindRole"/>
    public void BindSkill(string skillKey, int level, Action? onClick, bool showAmplifyLevel = false, SynchroOrbInstance? orbInstance = null)
    {
        Bind(skillKey, level, CardCovers.SkillTile(skillKey), onClick, showAmplifyLevel, orbInstance);
        if (Gamecard.GetCard(skillKey) is { } row)
            m_Frame.Color = Rarity.ColorOf(row.quality);
    }

    /// <summary>Shows another hero's level in place of the one before; the picture stays.</summary>
    public void BindInstance(HeroInstance data, Action? onClick)
    {
        m_Text.Text = $"{data.Level}";
        BindButton(onClick);
    }

    public void BindButton(Action? onClick) => m_Button.Clicked = onClick;

    /// <summary>Shows the card at another level.</summary>
    public void Refresh(int level) => m_RefreshAction?.Invoke(level);

    public void SetSelect(bool isSelect) => m_HighLight.Owner.Active = isSelect;
    public void SetOnDeck(bool isOnDeck) => m_OnDeckObj.Active = isOnDeck;
    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);

    private void Bind(string key, int level, Sprite? cover, Action? onClick, bool showAmplifyLevel, SynchroOrbInstance? orb)
    {
        var bonus = !showAmplifyLevel ? 0 : orb?.GetAmplifyCardValue(key) ?? GameData?.GetEquippedSynchroOrbAmplifyCardLevel(key) ?? 0;
        m_RefreshAction = now => m_Text.Text = bonus > 0 ? $"{now}+{bonus}" : $"{now}";
        m_RefreshAction(level);
        m_Image.Sprite = cover;
        BindButton(onClick);
    }
}

/// <summary>A card of the player's collection, which can be chosen.</summary>
public sealed class CardItemTempUI : Component
{
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Select = null!;
    public Label m_LevelText = null!;
    public Label m_StatusText = null!;
    public Button m_Button = null!;

    public void BindInstance(GameHostApi api, GamecardInstance data, Action? onClick)
    {
        m_Image.Sprite = (GameCardType)data.type switch
        {
            GameCardType.HERO => CardCovers.Portrait(CardCovers.HasPortrait(data.Key) ? data.Key : CardCovers.WithoutStory(data.Key)),
            GameCardType.SKILL => CardCovers.SkillTile(data.Key),
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.type, "This card is neither a hero nor a skill"),
        };
        m_LevelText.Text = $"{api.Root!.GetCurLevel(data)}";
        m_Button.Clicked = onClick;
    }

    public void SetHighLight(bool isHighLight) => m_HighLight.Owner.Active = isHighLight;

    public void SetStatus(bool isSelect)
    {
        m_StatusText.Text = isSelect ? "已选中" : "";
        m_Select.Owner.Active = isSelect;
    }
}

/// <summary>Cards join the parts that <see cref="UITools"/> makes for all screens.</summary>
public static class CardItems
{
    private const string Template = "Items/RolePanelHeadItem";

    extension(UITools)
    {
        /// <summary>A hero or a skill for a list. It stands in the scene until it is given a parent.</summary>
        public static CardItemUINew CreateCardItem(GameCardType cardType, string cardKey, int level, Action? callback, bool showAmplifyLevel = false, Transform? parent = null)
        {
            if (cardType is not (GameCardType.HERO or GameCardType.SKILL))
                throw new ArgumentOutOfRangeException(nameof(cardType), cardType, "There are heroes and skills");
            var item = UIManager.CreatePrefabInstance<CardItemUINew>(UIManager.TemplateOf(Template), parent)!;
            if (cardType == GameCardType.HERO)
                item.BindRole(cardKey, level, callback, showAmplifyLevel);
            else
                item.BindSkill(cardKey, level, callback, showAmplifyLevel);
            return item;
        }
    }
}
