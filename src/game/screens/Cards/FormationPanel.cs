namespace QinglanValley;

/// <summary>A window in which a player puts four heroes and four skills together, from lists of those that he has.</summary>
public abstract class FormationPanel : UIWindow
{
    public const int ROLECOUNT = 4, SKILLCOUNT = 4;

    private const string _deckCardItemPath = "Items/DeckCardItem";

    public Button m_BackButton = null!;
    public DeckSlotUI[] m_RoleCardList = null!;
    public DeckSlotUI[] m_SkillCardList = null!;
    public Transform m_RoleListRoot = null!;
    public Transform m_SkillListRoot = null!;
    public Label m_AverageCostText = null!;

    public override bool IsFullScreen => true;

    /// <summary>A card joins only once, and only one that is there can leave.</summary>
    public static bool IsOperationValid(string key, OperationType opType, IEnumerable<string> cardsArray) =>
        cardsArray.Contains(key) == (opType == OperationType.Remove);

    /// <summary>Shows the formation, and what its cards cost on average.</summary>
    public void RefreshForm()
    {
        var cost = Fill(m_RoleCardList, CardType.Role) + Fill(m_SkillCardList, CardType.Skill);
        var count = InForm(CardType.Role).Count + InForm(CardType.Skill).Count;
        m_AverageCostText.Text = count == 0 ? "" : string.Create(CultureInfo.InvariantCulture, $"平均耗怒:<color=#9B2A1E>{(float)cost / count:0.0}</color>");
    }

    /// <summary>Shows the cards that aren't in the formation.</summary>
    public void RefreshCardList()
    {
        Fill(m_RoleListRoot, CardType.Role);
        Fill(m_SkillListRoot, CardType.Skill);
    }

    /// <summary>Puts a card into the formation, or takes it out. What can't be done is told to the player.</summary>
    public async Task ChangeCardToForm(string key, OperationType opType, CardType type)
    {
        var now = InForm(type);
        if (!IsOperationValid(key, opType, now))
        {
            UITools.ShowConfirmBox("操作不合法！");
            return;
        }
        if (opType == OperationType.Add && now.Count >= (type == CardType.Role ? ROLECOUNT : SKILLCOUNT))
        {
            UITools.DisplayPopInfo("阵容已满，请先移除一张卡牌", PopKind.Refusal);
            return;
        }
        await Change(key, opType, type);
        if (IsDestroyed)
            return;
        AudioManager.Instance?.PlayEffect("ui/selection_important.ogg");
        RefreshForm();
        RefreshCardList();
    }

    /// <summary>The keys in the formation, in their order.</summary>
    protected abstract IReadOnlyList<string> InForm(CardType type);

    /// <summary>All cards that may join, in the order in which they are offered. Those that have joined may be among them.</summary>
    protected abstract IEnumerable<string> Available(CardType type);

    /// <summary>Null for a card that the player doesn't have.</summary>
    /// <param name="isInForm">It stands in the formation, not in the list.</param>
    protected abstract DeckCard? Describe(string key, CardType type, bool isInForm);

    protected abstract Task Change(string key, OperationType opType, CardType type);

    protected abstract void ShowInfo(string key, CardType type);

    private int Fill(DeckSlotUI[] slots, CardType type)
    {
        var (keys, cost) = (InForm(type), 0);
        for (var i = 0; i < slots.Length; i++)
        {
            var card = i < keys.Count ? Describe(keys[i], type, isInForm: true) : null;
            cost += card?.Cost.Total ?? 0;
            slots[i].Show(card, () => ShowInfo(card!.Key, type), () => Press(card!.Key, OperationType.Remove, type));
        }
        return cost;
    }

    private void Fill(Transform list, CardType type)
    {
        list.ClearChildren();
        foreach (var key in Available(type).Except(InForm(type)))
        {
            if (Describe(key, type, isInForm: false) is { } card)
                UIManager.CreatePrefabInstance<DeckCardItemUI>(UIManager.TemplateOf(_deckCardItemPath), list)!
                    .Show(card, () => Press(key, OperationType.Add, type), () => ShowInfo(key, type));
        }
        list.Owner.Get<FadeInChildrenHelper>()?.BeginFadeIn();
    }

    /// <summary>The next change has to wait for the answer to this one, since both tell the whole formation.</summary>
    private void Press(string key, OperationType opType, CardType type) => UITools.BlockUIConnectTask(() => ChangeCardToForm(key, opType, type));
}
