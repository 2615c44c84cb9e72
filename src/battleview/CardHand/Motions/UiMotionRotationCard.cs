/*
 * Turns at a steady rate, at most Speed times the frame's unscaled seconds, and sets the exact
 * angles once it is within 0.05 of them.
 */
namespace Tools.UI.Card;

/// <summary>Turns a card the short way.</summary>
public sealed class UiMotionRotationCard(Transform card) : UiMotionBaseCard(card)
{
    private Quaternion Goal => Quaternion.FromEuler(Target);

    protected override bool IsThere() => Quaternion.Angle(Card.Rotation, Goal) <= 0.05f;

    protected override void KeepMotion() => Card.Rotation = Quaternion.RotateTowards(Card.Rotation, Goal, Speed * World.Current.Time.UnscaledDelta);

    protected override void Arrive() => Card.Euler = Target;
}
