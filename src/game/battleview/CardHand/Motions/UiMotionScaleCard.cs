/*
 * Scales a card by a share of the remaining gap each frame, so it slows as it nears Target.
 */
namespace Tools.UI.Card;

public sealed class UiMotionScaleCard(IFanlet handler) : UiMotionBaseCard(handler)
{
    protected override bool CheckFinalState() => Vector3.Distance(Card.LocalScale, Target) <= Threshold;

    protected override void KeepMotion() => Card.LocalScale += (Target - Card.LocalScale) * Share;

    protected override void OnMotionEnds() => Card.LocalScale = Target;
}
