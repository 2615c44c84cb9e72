/*
 * Covers a share of the remaining difference each frame, so it slows down, and snaps within 0.01.
 */
namespace Tools.UI.Card;

public sealed class UiMotionScaleCard(Transform card) : UiMotionBaseCard(card)
{
    protected override bool IsThere() => Vector3.Distance(Card.LocalScale, Target) <= 0.01f;

    protected override void KeepMotion() => Card.LocalScale += (Target - Card.LocalScale) * Share;

    protected override void Arrive() => Card.LocalScale = Target;
}
