using Tools.UI.Card;

namespace K7.BattleGUI;

/// <summary>The cards of one team.</summary>
public sealed class CardController : Component
{
    public FanletUtils m_CardUtil = null!;

    /// <summary>Shows the card that comes next.</summary>
    public CardItem m_NextCardItem = null!;
}
