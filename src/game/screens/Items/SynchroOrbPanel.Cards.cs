namespace QinglanValley;

/// <summary>The cards that the shown orb makes stronger.</summary>
public sealed partial class SynchroOrbPanel
{
    public List<AmplifyCardUI> m_AmplifyCardsRoot = null!;

    private bool _isCardsAnimationShowed;

    private void HideCards() => m_AmplifyCardsRoot.ForEach(slot => slot.Owner.Active = false);

    private void ShowAmplifyCards(SynchroOrbInstance orb)
    {
        var cards = orb.AmplifyCards.GetItems();
        if (cards.Count > m_AmplifyCardsRoot.Count)
            EngineConsole.Error("增幅卡牌数量超过了预设的数量");
        for (var i = 0; i < m_AmplifyCardsRoot.Count; i++)
        {
            if (i < cards.Count && Gamecard.GetCard(cards[i].Key) is { } card)
                m_AmplifyCardsRoot[i].Show(card, cards[i].Value);
            else
                m_AmplifyCardsRoot[i].ShowEmpty(Opening(i, orb.Star));
        }
    }

    /// <summary>An orb begins with two cards, and every fourth level brings another one.</summary>
    private static string Opening(int place, int star)
    {
        var level = 4 * place - 4;
        return SynchroOrbHelper.GetSynchroOrbMaxLevel(star) < level ? "不可解锁" : $"{level}级解锁";
    }

    /// <summary>Once, they come in from above, one after another.</summary>
    private async Task ShowCardsAnimation()
    {
        if (_isCardsAnimationShowed)
            return;
        _isCardsAnimationShowed = true;
        for (var i = 0; i < m_AmplifyCardsRoot.Count; i++)
        {
            await Frame.Wait(i * 0.03f);
            if (this.IsGone())
                return;
            m_AmplifyCardsRoot[i].Owner.ComeInFrom(new(0, 150), Ease.Out);
        }
    }
}
