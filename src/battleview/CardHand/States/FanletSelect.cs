/*
 * Lifts to level -4 after the base entry, whose StopMotion would cancel it.
 */
namespace Tools.UI.Card;

/// <summary>Chosen by a tap.</summary>
public sealed class FanletSelect(FanletHandComponent card) : LiftedCardState(card)
{
    private const float Level = -4;

    public override void OnEnterState()
    {
        base.OnEnterState();
        Lift(Level);
    }
}
