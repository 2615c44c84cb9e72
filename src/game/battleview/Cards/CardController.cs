using Tools.UI.Card;

namespace K7.BattleGUI;

/// <summary>The cards of one team, as the battle says that they are.</summary>
public sealed class CardController : Component
{
    /// <summary>A speed at which one frame is enough.</summary>
    private const float AtOnce = 1e6f;

    private CardViews _cardViewDic = null!, _dartCardViewDic = null!;
    private int _bindTeamId, nextDrawCard;

    public FanletUtils m_CardUtil = null!;

    /// <summary>Shows the card that comes next.</summary>
    public CardItem m_NextCardItem = null!;

    public void BindTeam(int teamId) => _bindTeamId = teamId;

    protected override void OnWake()
    {
        _cardViewDic = new(m_CardUtil.K7DrawCard, m_CardUtil.K7PlayCard);
        _dartCardViewDic = new(m_CardUtil.K7DrawDartCard, m_CardUtil.K7PlayDartCard);
        m_CardUtil.K7ShuffleCard();
        m_NextCardItem.Owner.Active = false;
    }

    protected override void OnUpdate()
    {
        if (BattleView.I is not { FieldInfo: not null, CardInfoDic.Count: > 0 } screen || screen.GetTeam(_bindTeamId) is not { } team)
            return;
        Deal(screen, _cardViewDic, team.HandPile);
        Deal(screen, _dartCardViewDic, team.DartPile);
        if (!screen.IsBattling())
            LayDown();
        if (nextDrawCard == team.NextDrawCard)
            return;
        var next = screen.CardInfoDic.GetValueOrDefault(team.NextDrawCard);
        m_NextCardItem.Owner.Active = next is not null;
        if (next is null)
            return;
        nextDrawCard = team.NextDrawCard;
        m_NextCardItem.Bind(next, null);
        m_NextCardItem.m_CardHandComponent.Draw();
    }

    /// <summary>Takes a move card away before the battle says so.</summary>
    public void HideDartCard(int cardId) => _dartCardViewDic.Discard(cardId);

    /// <summary>The uppermost card at a point of the cards' world that could be played instead of the one for which the battle wants a target.</summary>
    /// <param name="asked">The other one's id.</param>
    public CardItem? OtherCardAt(Vector3 point, int asked) =>
        Cards.Any(view => view.m_CardHandComponent.IsDragSelecting || view.CardInfo.Id == asked && view.IsAt(point)) ? null
        : CardAt(point, static card => card.CanUse);

    /// <summary>The uppermost card at a point of the cards' world that the player can see, but not play.</summary>
    public CardItem? RefusedCardAt(Vector3 point) => CardAt(point, static _ => true) is { CardInfo.CanUse: false } view ? view : null;

    /// <summary>Whether the card that was chosen by a tap lies there.</summary>
    public bool IsLiftedAt(Vector3 point) => IsLiftedAt(_dartCardViewDic, point) || IsLiftedAt(_cardViewDic, point);

    private static bool IsLiftedAt(CardViews cards, Vector3 point)
    {
        foreach (var view in cards.Values)
            if (view.m_CardHandComponent.IsSelecting)
                return view.IsAt(point);
        return false;
    }

    private IEnumerable<CardItem> Cards => _dartCardViewDic.Values.Concat(_cardViewDic.Values);

    private CardItem? CardAt(Vector3 point, Func<CardInfo, bool> isMeant) =>
        Cards.Where(view => isMeant(view.CardInfo) && view.IsAt(point)).MinBy(static view => view.Transform.Position.z);

    /// <summary>Who comes to the field finds his hand where it stays.</summary>
    private void LayDown()
    {
        foreach (var card in Cards)
            if (card.m_CardHandComponent.Movement is { IsOperating: true } way)
                way.Execute(way.Target, AtOnce);
    }

    private void Deal(BattleView screen, CardViews views, int[]? pile)
    {
        if (pile is null)
            return;
        foreach (var id in views.Keys)
            if (Array.IndexOf(pile, id) < 0)
                views.Discard(id);
        foreach (var id in pile)
        {
            if (!screen.CardInfoDic.TryGetValue(id, out var card))
                continue;
            if (!views.TryGetValue(id, out var view))
            {
                views.Add(id, view = views.Draw(id, card.Key!).Get<CardItem>()!);
                view.Bind(card, m_CardUtil);
            }
            view.OnInfoUpdate(card);
        }
    }

    /// <summary>The cards of one pile that are on the screen, by id.</summary>
    private sealed class CardViews(Func<int, string, SceneObject> draw, Action<int> play) : Dictionary<int, CardItem>
    {
        public SceneObject Draw(int id, string key) => draw(id, key);

        public void Discard(int id)
        {
            if (!Remove(id, out var view))
                return;
            play(id);
            view.Leave();
        }
    }
}
