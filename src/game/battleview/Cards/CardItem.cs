using System.Globalization;
using K7.BattleSystem;
using QinglanValley;
using RV58.ServerAPI;
using Tools.UI;
using Tools.UI.Card;

namespace K7.BattleGUI;

/// <summary>What is written on a card of the battle.</summary>
public sealed class CardItem : Component, IHoverHandler
{
    private const float Lift = 0.28f, LiftSeconds = 0.15f, LeaveSeconds = 0.2f, LeaveWay = 1.5f;

    private FanletUtils? _cardUtils;
    private float leaving;

    public FanletHandComponent m_CardHandComponent = null!;

    /// <summary>All that is seen. It rises when it is pointed at; the place where the card is pressed stays.</summary>
    public Transform m_Face = null!;
    public SpriteRenderer m_CardBg = null!;
    public TextRenderer m_NameText = null!;
    public TextRenderer m_CostText = null!;
    public TextRenderer m_MoveCountText = null!;
    public TextRenderer m_TagText = null!;
    public TextRenderer m_CDText = null!;
    public SceneObject m_CostModule = null!;
    public SceneObject m_MoveModule = null!;

    /// <summary>Glows around a chosen card.</summary>
    public SceneObject m_Glow = null!;

    public Sprite m_CardBgSprite_Normal = null!;
    public Sprite m_CardBgSprite_Dart = null!;
    public Sprite m_CardBgSprite_Sub = null!;

    public AudioClip m_PickSound = null!;

    [NotAuthored] public CardInfo CardInfo { get; private set; } = null!;
    [NotAuthored] public CardAsset? CardAsset { get; private set; }

    /// <summary>Whom a role's card belongs to.</summary>
    [NotAuthored] public RoleAsset? RoleAsset { get; private set; }

    /// <summary>Has the picture of a card read before it is drawn.</summary>
    public static void Prepare(World world, string key) => world.Assets.GetAsync<Sprite>(CoverOf(key));

    /// <param name="cardUtils">The hands it lies in; none for the card that is only shown.</param>
    public void Bind(CardInfo cardInfo, FanletUtils? cardUtils)
    {
        (CardInfo, _cardUtils) = (cardInfo, cardUtils);
        (CardAsset, RoleAsset) = (BattleAssetLoader.Get<CardAsset>(cardInfo.Key), BattleAssetLoader.Get<RoleAsset>(cardInfo.Key));
        if (CardAsset is null && RoleAsset is null)
        {
            Mini.Error("卡牌" + cardInfo.Key + "不存在！");
            return;
        }
        var skill = CardAsset is null ? BattleAssetLoader.Get<SkillAsset>(cardInfo.AssetKey) : null;
        m_NameText.Text = CardAsset is not null ? CardAsset.Name + (cardInfo.Type == BattleCardType.FuncCard ? $"({cardInfo.Level}级)" : "")
            : cardInfo.Type == BattleCardType.RoleSubCard ? RoleAsset!.Name : skill?.Name ?? "";
        m_TagText.Text = CardAsset?.Tag ?? (skill is { Tag.Length: > 0 } ? skill.Tag : RoleAsset!.Tag);

        var isDart = cardInfo.Type == BattleCardType.RoleDartCard;
        m_CardBg.Sprite = isDart ? m_CardBgSprite_Dart : cardInfo.Type == BattleCardType.RoleSubCard ? m_CardBgSprite_Sub : m_CardBgSprite_Normal;
        m_CostModule.Active = !isDart;
        m_MoveModule.Active = isDart;
        ShowNumbers();
        m_CDText.Owner.Active = false;
        m_CardHandComponent.Disable();

        if (cardUtils is null)
            ShowCover(cardInfo.Key!).Forget();
        else if (Owner.GetBelow<UiMouseInputProvider>() is { } pointer)
            (pointer.OnBeginDrag, pointer.OnPointerUp) = (DragSelectCard, SelectCard);
    }

    public void OnInfoUpdate(CardInfo cardInfo)
    {
        CardInfo = cardInfo;
        ShowNumbers();
        var isUsable = BattleView.I!.IsBattling() && cardInfo.CanUse;
        var seconds = isUsable ? 0 : (int)MathF.Ceiling(cardInfo.CDTimer);
        m_CDText.Owner.Active = seconds > 0;
        if (seconds > 0)
            m_CDText.Text = Text(seconds);
        if (isUsable && m_CardHandComponent.IsDisabled && !IsAnotherChosen)
            m_CardHandComponent.Enable();
        else if (!isUsable && !m_CardHandComponent.IsDisabled)
            m_CardHandComponent.Disable();
    }

    public void SelectCard(PointerEvent e) => Select(isDragging: false);
    public void DragSelectCard(PointerEvent e) => Select(isDragging: true);

    /// <summary>Asks the battle to play it. It answers with what it wants to know first.</summary>
    public void DoSelectCard() =>
        BattleView.I!.SendMessage(SPvpBattleServerAPI.BytesPacker.TryPlayCard(CardInfo.Tid, CardInfo.Rid, Text(CardInfo.Id)));

    public void OnEnter(PointerEvent e)
    {
        if (m_CardHandComponent.IsSelecting || m_CardHandComponent.IsDisabled)
            return;
        m_CardHandComponent.BringForward(true);
        _ = m_Face.LocalMoveYTo(Lift, LiftSeconds);
    }

    public void OnExit(PointerEvent e)
    {
        m_CardHandComponent.BringForward(m_CardHandComponent.IsSelecting);
        _ = m_Face.LocalMoveYTo(0, LiftSeconds);
    }

    /// <summary>Tells the player why it can't be played now. How long it has yet to wait is written on it.</summary>
    public void Refuse()
    {
        if (!TakesHand() || CardInfo.CDTimer > 0)
            return;
        var (isEntry, name) = (CardInfo.Type == BattleCardType.RoleSubCard, RoleAsset?.Name);
        var why = (BattleView.I!.RoleInfoDic.GetValueOrDefault(CardInfo.Rid)?.State, isEntry) switch
        {
            (BattleRoleState.IsDead, _) => $"{name}倒下了",
            (BattleRoleState.IsFighting, true) => $"{name}已经在场上",
            (BattleRoleState.OnBench, false) => $"{name}不在场上",
            _ when CardInfo.Cost > BattleView.I.GetPlayerTeam()!.Nuqi => "怒气不足",
            (BattleRoleState.IsFighting, false) => $"{name}现在动不了手",
            _ => null,
        };
        if (why is not null)
            UITools.DisplayPopInfo(why, PopKind.Refusal);
    }

    /// <summary>Lets a played card fly off and be gone.</summary>
    public void Leave()
    {
        leaving = LeaveSeconds;
        m_CardHandComponent.Movement.Execute(Transform.Position + Vector3.Up * LeaveWay, 1 / LeaveSeconds);
    }

    /// <summary>Whether a point of the cards' world lies on it.</summary>
    public bool IsAt(Vector3 point)
    {
        var (low, high) = m_CardBg.Bounds;
        return point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y;
    }

    protected override void OnUpdate()
    {
        if (leaving > 0)
            FlyOff();
        var isChosen = m_CardHandComponent.IsSelecting || m_CardHandComponent.IsDragSelecting;
        if (m_Glow.Active == isChosen)
            return;
        m_Glow.Active = isChosen;
        if (isChosen)
            this.PlaySound(m_PickSound);
    }

    private void FlyOff()
    {
        leaving -= Time.UnscaledDelta;
        foreach (var part in m_CardHandComponent.MyRenderers)
            part.Material.BaseColor = part.Material.BaseColor.WithAlpha(MathF.Max(0, leaving / LeaveSeconds));
        if (leaving <= 0)
            Owner.Destroy();
    }

    /// <summary>While one card is chosen the others of its hand wait.</summary>
    private bool IsAnotherChosen => m_CardHandComponent.Hand?.SelectedCard is { } chosen && chosen != (IFanlet)m_CardHandComponent;

    /// <summary>Whether there is a fight in which the player himself plays his cards. Whoever touches one while the game plays for him does so again.</summary>
    private static bool TakesHand() => BattleView.I is { IsWatching: false } screen && screen.IsBattling()
        && screen.GetPlayerTeam() is { } team && (!team.IsAI || BattleController.I!.TakeHandBack());

    private void Select(bool isDragging)
    {
        if (!TakesHand())
            return;
        if (CardInfo.Type is BattleCardType.RoleSubCard or BattleCardType.RoleDartCard)
            _cardUtils?.K7SelectMoveCard(CardInfo.Id, isDragging);
        else
            _cardUtils?.K7SelectCard(CardInfo.Id, isDragging);
        DoSelectCard();
    }

    private void ShowNumbers()
    {
        m_CostText.Text = Text(CardInfo.Cost);
        m_MoveCountText.Text = Text(CardInfo.Usage);
    }

    private static string CoverOf(string key) => $"Assets/BuildSource/CardCover/{key.Replace("PVE", "", StringComparison.Ordinal)}.png";

    private async Task ShowCover(string key)
    {
        var cover = await World.Assets.GetAsync<Sprite>(CoverOf(key));
        if (this.IsGone() || CardInfo.Key != key)
            return;
        m_CardHandComponent.Cover.Sprite = cover;
        m_CardHandComponent.Cover.Owner.Active = cover is not null;
        m_CardHandComponent.Disable();
    }

    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
