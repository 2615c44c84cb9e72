namespace Tools.UI.Card;

/// <summary>Moves a card over the screen. How near it lies to the viewer follows from its place among its siblings.</summary>
public sealed class UiMotionMovementCard(Transform card) : UiMotionBaseCard(card)
{
    private float Depth => Card.SiblingIndex * -2 / 3f;

    protected override bool IsThere() => Vector2.Distance(Card.Position, Target) <= 0.01f;

    protected override void KeepMotion()
    {
        var at = Card.Position;
        Card.Position = new(at.x + (Target.x - at.x) * Share, at.y + (Target.y - at.y) * Share, Depth);
    }

    protected override void Arrive() => Card.Position = new(Target.x, Target.y, Depth);
}
