/*
 * Works like hovering, but reckons the lifted height from -4 rather than -3.
 */
namespace Tools.UI.Card;

/// <summary>Chosen by a tap.</summary>
public sealed class FanletSelect(IFanlet handler) : LiftedCardState(handler)
{
    private const float Level = -4;

    public override void OnEnterState()
    {
        base.OnEnterState();
        Lift(Level);
    }
}
