/*
 * Turns a card at an even pace as Tick of its base drives it, then sets the exact angles.
 */
namespace Tools.UI.Card;

/// <summary>Turns a card the short way.</summary>
public sealed class UiMotionRotationCard(IFanlet handler) : UiMotionBaseCard(handler)
{
    protected override float Threshold => 0.05f;

    private Quaternion Goal => Quaternion.FromEuler(Target);

    protected override bool CheckFinalState() => Quaternion.Angle(Card.Rotation, Goal) <= Threshold;

    /// <summary>
    /// Speed is an angle per second here, not a share.
    /// </summary>
    protected override void KeepMotion() => Card.Rotation = Quaternion.RotateTowards(Card.Rotation, Goal, Speed * World.Current.Time.UnscaledDelta);

    protected override void OnMotionEnds() => Card.Euler = Target;
}
