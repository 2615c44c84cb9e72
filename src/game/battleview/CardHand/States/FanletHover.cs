/*
 * Lifts the card only after the base has stored the place it returns to.
 */
namespace Tools.UI.Card;

/// <summary>Pointed at.</summary>
public sealed class FanletHover(IFanlet handler) : LiftedCardState(handler)
{
    private const float Level = -3;

    public override void OnEnterState()
    {
        base.OnEnterState();
        Lift(Level);
    }
}
