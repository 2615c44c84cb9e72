namespace QinglanValley;

/// <summary>The player's equipment or orbs, and the chosen one beside them. It grows by using up others.</summary>
public abstract class PiecePanel<T> : UIWindow where T : class, IPiece
{
    public Button m_BackButton = null!;
    public StatusBarWidget m_StatusBarWidget = null!;

    public Label m_LevelText = null!;
    public Label m_ExpText = null!;
    public Label m_NameText = null!;
    public Label m_DescText = null!;
    public Button m_UpgradeButton = null!;

    public SceneObject m_UpgradeObj = null!;
    public RectTransform m_UpgradeRoot = null!;
    public Label m_UpgradeInfoText = null!;
    public Button m_UpgradeConfirmButton = null!;
    public Button m_UpgradeCancelButton = null!;

    /// <summary>What is to be used up, in the order chosen.</summary>
    private readonly List<T> materials = [];

    private T? chosen;
    private PieceItemUI? chosenItem;
    private ScrollView view = null!;
    private UnseenPieces? unseen;

    public override bool IsFullScreen => true;

    protected static GameData? Player => GameHostApiCtrl.Current?.Root;

    protected bool HasChosen => chosen is not null;

    /// <summary>Where the player's pieces are listed.</summary>
    protected abstract FadeInChildrenHelper List { get; }

    /// <summary>What can be used up, in the order in which it is offered.</summary>
    protected abstract IEnumerable<T> Free { get; }

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        m_UpgradeCancelButton.Clicked = CloseUpgradePanel;
        RegisterWidget(m_StatusBarWidget).BindNormalBar(GameHostApiCtrl.Current);
        view = List.Owner.GetAbove<ScrollView>()!;
        view.Changed += _ => OnScroll();
    }

    protected abstract PieceItemUI CreateItem(T piece, Transform parent);

    /// <summary>Shows the piece, and what it gains by what is chosen to be used up.</summary>
    /// <param name="fours">See <see cref="PieceUpgrade"/>.</param>
    protected abstract void ShowGain(T piece, string level, string exp, int fours);

    protected abstract Task<CommonRetCode> LevelUp(string piece, List<string> materials);

    /// <summary>There are fewer pieces now.</summary>
    protected abstract void Refresh();

    /// <summary>The player looked at some that were new.</summary>
    protected virtual void OnSeen() { }

    protected bool IsUnseen(T piece) => unseen?.Contains(piece.UUID) == true;

    protected void RefreshList(IEnumerable<T> pieces, UnseenPieces unseen)
    {
        this.unseen = unseen;
        List.Transform.Fill(pieces, piece =>
        {
            var item = CreateChoice(piece, List.Transform);
            item.SetDot(IsUnseen(piece));
            if (piece == chosen)
                Highlight(item);
            return item;
        });
        List.BeginFadeIn();
        LookSoon().CatchAndLog();
    }

    /// <summary>Shows the piece when it is tapped.</summary>
    protected PieceItemUI CreateChoice(T piece, Transform parent)
    {
        var item = CreateItem(piece, parent);
        item.m_Button.Clicked = () => Choose(piece, item);
        return item;
    }

    protected virtual void RefreshDetailInfo(T piece)
    {
        m_DescText.Transform.BeginAtTop();
        m_UpgradeButton.Clicked = () => ShowUpgradePanel(piece);
        RefreshUpgradeInfo(piece);
    }

    /// <summary>These are to be used up for the piece, and no others. They come first, so that the player sees what he confirms.</summary>
    protected void Use(IEnumerable<T> pieces, T target)
    {
        materials.Clear();
        materials.AddRange(pieces);
        m_UpgradeRoot.BeginAtTop();
        m_UpgradeRoot.Fill(materials.Union(Free.Where(piece => piece != target)), piece =>
        {
            var item = CreateItem(piece, m_UpgradeRoot);
            item.SetSelect(materials.Contains(piece));
            item.m_Button.Clicked = () =>
            {
                if (!materials.Remove(piece))
                    materials.Add(piece);
                item.SetSelect(materials.Contains(piece));
                RefreshUpgradeInfo(target);
            };
            return item;
        });
        RefreshUpgradeInfo(target);
    }

    private void Choose(T piece, PieceItemUI item)
    {
        chosen = piece;
        Highlight(item);
        See(piece.UUID);
        item.SetDot(false);
        RefreshDetailInfo(piece);
        // What is confirmed holds for the piece that the player sees.
        if (m_UpgradeObj.Active)
            ShowUpgradePanel(piece);
    }

    private void Highlight(PieceItemUI item)
    {
        chosenItem.Alive()?.SetHighlight(false);
        chosenItem = item;
        item.SetHighlight(true);
    }

    private async Task LookSoon()
    {
        await Frame.Wait(0.1f);
        if (!this.IsGone())
            OnScroll();
    }

    private void OnScroll() => See(view.InSight(List.Transform));

    private void See(params IEnumerable<string?> pieces)
    {
        if (unseen?.See(pieces) == true)
            OnSeen();
    }

    private void ShowUpgradePanel(T target)
    {
        if (PieceUpgrade.IsDone(target))
        {
            CloseUpgradePanel();
            UITools.DisplayPopInfo("已满级！", PopKind.Refusal);
            return;
        }
        m_UpgradeButton.Owner.Active = false;
        m_UpgradeObj.Active = true;
        m_UpgradeConfirmButton.Clicked = () => Upgrade(target);
        Use([], target);
    }

    private void RefreshUpgradeInfo(T target)
    {
        var (level, _, added, fours, cost) = PieceUpgrade.Of(target, materials);
        var gain = level - target.Level;
        ShowGain(target,
            $"等级：{target.Level}{(gain > 0 ? $"<color=#00ff00> +{gain}</color>" : "")}/{EquipmentHelper.GetEquipmentMaxLevel(target.Star)}",
            $"经验：{target.Exp} + <color=#ff0000>{added}</color>/ {EquipmentHelper.GetCurrentLevelMaxExp(target.Star, target.Level)}",
            fours);
        var (text, canPay) = ($"消耗金钱：{cost}", Player!.Money >= cost);
        m_UpgradeInfoText.Text = canPay ? text : $"<color=red>{text}</color>";
        m_UpgradeConfirmButton.Interactable = canPay && materials.Count > 0;
    }

    private void Upgrade(T target) => UITools.BlockUIConnectTask(async () =>
    {
        var before = target.Level;
        var reply = await UITools.WithLoadingUI(LevelUp(target.UUID!, materials.ConvertAll(piece => piece.UUID!)), "升级中……", 1);
        if (this.IsGone())
            return;
        if (reply != CommonRetCode.Success)
        {
            UITools.DisplayPopInfo("升级失败", PopKind.Refusal);
            return;
        }
        UITools.DisplayPopInfo($"升级成功！{before}->{target.Level}级", PopKind.Success);
        AudioManager.Instance?.PlayEffect("ui/levelup.ogg");
        CloseUpgradePanel();
        Refresh();
        RefreshDetailInfo(target);
    });

    private void CloseUpgradePanel()
    {
        m_UpgradeButton.Owner.Active = true;
        m_UpgradeObj.Active = false;
        materials.Clear();
        if (chosen is not null)
            RefreshUpgradeInfo(chosen);
    }
}

internal static class ScrollViewSight
{
    /// <summary>The names of those children of a list that can be seen at the moment, at least at an edge.</summary>
    public static IEnumerable<string> InSight(this ScrollView view, Transform list)
    {
        var window = view.Window.WorldRect;
        return list.Children.Where(child => child.Owner.Active && ((RectTransform)child).WorldRect.Touches(window)).Select(child => child.Owner.Name);
    }
}
