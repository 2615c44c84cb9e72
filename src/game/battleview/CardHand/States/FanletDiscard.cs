/*
 * Shrinks a played card to its discarded size and turns it to zero rotation, dark and without
 * collision.
 */
namespace Tools.UI.Card;

/// <summary>Lies among those that were played.</summary>
public sealed class FanletDiscard(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState()
    {
        Disable();
        Handler.ScaleTo(DefaultSize * Parameters.DiscardedSize, Parameters.ScaleSpeed);
        Handler.RotateTo(default, Parameters.RotationSpeed);
    }
}
