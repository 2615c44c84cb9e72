/*
 * Keeps the cards on screen in step with one team's piles. In each frame OnUpdate reads the team
 * from BattleView, and Deal compares each pile with its views: ids that left are discarded, new
 * ones drawn and bound, and all known ones refreshed. The preview of the next card is handled
 * after both piles.
 */
using K7.BattleSystem;
using Tools.UI.Card;

namespace K7.BattleGUI;

/// <summary>The cards of one team, as the battle says that they are.</summary>
public sealed class CardController : Component
{
    /// <summary>
    /// Views by card id, one map for each pile.
    /// </summary>
    private readonly Dictionary<int, CardItem> _cardViewDic = [], _dartCardViewDic = [];
    private int _bindTeamId, nextDrawCard;

    public FanletUtils m_CardUtil = null!;

    /// <summary>Shows the card that comes next.</summary>
    public CardItem m_NextCardItem = null!;

    public void BindTeam(int teamId) => _bindTeamId = teamId;

    protected override void OnWake()
    {
        m_CardUtil.K7ShuffleCard();
        m_NextCardItem.Owner.Active = false;
    }

    protected override void OnUpdate()
    {
        if (BattleView.I is not { FieldInfo: not null, CardInfoDic.Count: > 0 } screen || screen.GetTeam(_bindTeamId) is not { } team)
            return;
        Deal(screen, _cardViewDic, team.HandPile, m_CardUtil.K7DrawCard, m_CardUtil.K7PlayCard);
        Deal(screen, _dartCardViewDic, team.DartPile, m_CardUtil.K7DrawDartCard, m_CardUtil.K7PlayDartCard);
        if (nextDrawCard == team.NextDrawCard)
            return;
        var next = screen.CardInfoDic.GetValueOrDefault(team.NextDrawCard);
        m_NextCardItem.Owner.Active = next is not null;
        if (next is null)
            return;
        // Recorded only once the card's info is there; until then the lookup repeats in the next
        // frame.
        nextDrawCard = team.NextDrawCard;
        m_NextCardItem.Bind(next, null);
        m_NextCardItem.m_CardHandComponent.Draw();
    }

    /// <summary>Takes a move card away before the battle says so.</summary>
    public void HideDartCard(int cardId) => Discard(_dartCardViewDic, cardId, m_CardUtil.K7PlayDartCard);

    private void Deal(BattleView screen, Dictionary<int, CardItem> views, int[]? pile, Func<int, string, SceneObject> draw, Action<int> play)
    {
        if (pile is null)
            return;
        // Discard removes from the map being enumerated. Modern .NET allows that for Remove, but
        // adding here would break the loop.
        foreach (var id in views.Keys)
            if (Array.IndexOf(pile, id) < 0)
                Discard(views, id, play);
        foreach (var id in pile)
        {
            // A card whose info hasn't come yet is skipped and tried again in the next frame.
            if (!screen.CardInfoDic.TryGetValue(id, out var card))
                continue;
            if (!views.TryGetValue(id, out var view))
            {
                views.Add(id, view = draw(id, card.Key!).Get<CardItem>()!);
                view.Bind(card, m_CardUtil);
            }
            view.OnInfoUpdate(card);
        }
    }

    private static void Discard(Dictionary<int, CardItem> views, int id, Action<int> play)
    {
        // Remove is also the guard: a second call for the same id neither plays nor destroys
        // anything.
        if (!views.Remove(id, out var view))
            return;
        play(id);
        view.Owner.Destroy();
    }
}
