/*
 * Stops taking the pointer, takes the disabled tint, then scales by DiscardedSize and turns back
 * to zero rotation.
 */
namespace Tools.UI.Card;

/// <summary>Lies among those that were played.</summary>
public sealed class FanletDiscard(FanletHandComponent card) : UiBaseCardState(card)
{
    public override void OnEnterState()
    {
        Disable();
        Card.Scale.Execute(Card.Size * Look.DiscardedSize, Look.ScaleSpeed);
        Card.Rotation.Execute(default, Look.RotationSpeed);
    }
}
