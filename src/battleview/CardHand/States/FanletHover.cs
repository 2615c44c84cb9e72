/*
 * Lifts to level -3 from the StartPosition that the base entry has just recorded.
 */
namespace Tools.UI.Card;

/// <summary>Pointed at.</summary>
public sealed class FanletHover(FanletHandComponent card) : LiftedCardState(card)
{
    private const float Level = -3;

    public override void OnEnterState()
    {
        base.OnEnterState();
        Lift(Level);
    }
}
