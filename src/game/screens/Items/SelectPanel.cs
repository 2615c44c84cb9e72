/*
 * Shows heroes, equipment or orbs in a window and passes the one the player confirms to the
 * caller's callback. Each ShowSelection overload picks a template, a way to bind an item and a
 * ShowItemDetail overload, and hands them to Fill, which resets the window and builds one view per
 * item. A click on a view runs Choose, which moves the highlight, shows the details and arms the
 * confirm button. _currentSelectItem remembers the highlighted view between clicks.
 */
namespace QinglanValley;

/// <summary>Lets the player choose a hero, a piece of equipment or an orb. Whoever asks hears nothing when he changes his mind.</summary>
public sealed class SelectPanel : UIWindow
{
    private const string _equipmentItemPath = "Items/EquipmentItem", _synchroOrbItemPath = "Items/SynchroOrbItem";

    public Button m_BackButton = null!;
    public Button m_ConfirmButton = null!;
    public Transform m_FilterContainer = null!;
    public Transform m_ItemContainer = null!;
    public Transform m_InfoContainer = null!;
    public Label m_NameText = null!;
    public Label m_LevelText = null!;
    public Label m_ExpText = null!;
    public Label m_DescText = null!;

    /// <summary>
    /// Null from Fill until the first click; Choose needs it to take the highlight off the earlier
    /// view.
    /// </summary>
    private ISelectableItem? _currentSelectItem;

    public override UIWindowType GetWindowType => UIWindowType.WindowModel;

    /// <summary>The best first, alike ones beside each other.</summary>
    public static void SortByLevelAndStar(List<EquipmentInstance> list) => Sort(list);

    /// <inheritdoc cref="SortByLevelAndStar(List{EquipmentInstance})"/>
    public static void SortByLevelAndStar(List<SynchroOrbInstance> list) => Sort(list);

    public void ShowSelection(IReadOnlyList<EquipmentInstance> list, Action<EquipmentInstance>? callback)
    {
        // Sorts a copy, so the caller's list keeps its order.
        var sorted = list.ToList();
        SortByLevelAndStar(sorted);
        Fill<EquipmentInstance, EquipmentItemUI>(sorted, _equipmentItemPath, (item, piece, click) => item.BindInstance(piece, click), ShowItemDetail, callback);
    }

    /// <summary>
    /// Heroes aren't sorted: they appear in the order in which the caller passes them.
    /// </summary>
    public void ShowSelection(IReadOnlyList<HeroInstance> list, Action<HeroInstance>? callback) =>
        Fill<HeroInstance, CardItemUINew>(list, _equipmentItemPath, (item, hero, click) => item.BindRole(hero.Key, hero.Level, click), ShowItemDetail, callback);

    public void ShowSelection(IReadOnlyList<SynchroOrbInstance> list, Action<SynchroOrbInstance>? callback)
    {
        var sorted = list.ToList();
        SortByLevelAndStar(sorted);
        Fill<SynchroOrbInstance, SynchroOrbItemUI>(sorted, _synchroOrbItemPath, (item, orb, click) => item.BindInstance(orb, click), ShowItemDetail, callback);
    }

    public void ShowItemDetail(HeroInstance hero)
    {
        m_NameText.Text = hero.showname ?? "";
        m_LevelText.Text = $"等级：{hero.Level}";
        m_ExpText.Text = m_DescText.Text = "";
    }

    public void ShowItemDetail(EquipmentInstance piece)
    {
        m_NameText.Text = $"{piece.Data?.showname}({piece.Star}星) {piece.Data?.GetTypeStr()}";
        ShowGrowth(piece.Level, piece.Exp, EquipmentHelper.GetCurrentLevelMaxExp(piece.Star, piece.Level));
        m_DescText.Text = CommonHelperClient.GetEquipTriggerAndTaozhuangInfo(piece, 1);
    }

    public void ShowItemDetail(SynchroOrbInstance orb)
    {
        m_NameText.Text = $"{orb.Data?.showname}({orb.Star}星)";
        ShowGrowth(orb.Level, orb.Exp, SynchroOrbHelper.GetCurrentLevelMaxExp(orb.Star, orb.Level));
        m_DescText.Text = $"{OrbTexts.Effect(orb)}\n卡片加成:\n{OrbTexts.AmplifiedCards(orb)}";
    }

    protected override void OnSpawn() => m_BackButton.Clicked = Close;

    /// <summary>
    /// The scores are swapped between the two tuples and the BeanIDs are not: scores run downwards,
    /// and equal scores are ordered by rising BeanID, which puts pieces of one kind together.
    /// </summary>
    private static void Sort<T>(List<T> pieces) where T : IPiece =>
        pieces.Sort((a, b) => (Score(b), a.BeanID).CompareTo((Score(a), b.BeanID)));

    /// <summary>
    /// One star weighs as much as ten levels: 5 stars at level 1 give 510, 4 stars at level 12 give
    /// 520 and come first.
    /// </summary>
    private static int Score(IPiece piece) => 100 * piece.Star + 10 * piece.Level;

    private void ShowGrowth(int level, int exp, int needed)
    {
        m_LevelText.Text = $"等级：{level}";
        // Nothing is fed to it here.
        m_ExpText.Text = $"经验：{exp} + <color=#ff0000>0</color>/ {needed}";
    }

    private void Fill<TItem, TView>(IReadOnlyList<TItem> list, string template, Action<TView, TItem, Action> bind, Action<TItem> showDetail, Action<TItem>? callback)
        where TView : Component, ISelectableItem
    {
        m_FilterContainer.ClearChildren();
        m_ItemContainer.BeginAtTop();
        // The window may still be open for an earlier question.
        _currentSelectItem = null;
        m_InfoContainer.Owner.Active = false;
        // Nothing is chosen yet, so the handler of an earlier question must go, or confirming
        // would answer that one.
        m_ConfirmButton.Clicked = null;
        m_ConfirmButton.Interactable = false;
        m_ItemContainer.Fill(list, item =>
        {
            var view = UIManager.CreatePrefabInstance<TView>(UIManager.TemplateOf(template), m_ItemContainer)!;
            // The item is captured here, so Choose needs no type parameter and serves heroes,
            // equipment and orbs alike.
            bind(view, item, () => Choose(view, () => showDetail(item), () => callback?.Invoke(item)));
            return view;
        });
    }

    private void Choose(ISelectableItem view, Action showDetail, Action answer)
    {
        m_InfoContainer.Owner.Active = true;
        _currentSelectItem?.SetSelect(false);
        _currentSelectItem = view;
        view.SetSelect(true);
        m_DescText.Transform.BeginAtTop();
        showDetail();
        m_ConfirmButton.Interactable = true;
        // Replaced on each click, so it answers for the latest view. It removes itself first, so a
        // second click can't answer twice, and the callback runs before Close.
        m_ConfirmButton.Clicked = () =>
        {
            m_ConfirmButton.Clicked = null;
            answer();
            Close();
        };
    }
}
