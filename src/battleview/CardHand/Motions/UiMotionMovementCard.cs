namespace Tools.UI.Card;

/// <summary>Moves a card over the screen. At rest, how near it lies to the viewer follows from its place among its siblings.</summary>
public sealed class UiMotionMovementCard(Transform card) : UiMotionBaseCard(card)
{
    private bool withZ;

    private float Depth => Card.SiblingIndex * -2 / 3f;

    private Vector3 Goal => withZ ? Target : Target with { z = Card.Position.z };

    /// <summary>Moves it to or from the viewer as well.</summary>
    public void ExecuteWithZ(Vector3 target, float speed)
    {
        Execute(target, speed);
        withZ = true;
    }

    public override void Execute(Vector3 target, float speed, float after = 0)
    {
        withZ = false;
        base.Execute(target, speed, after);
    }

    protected override bool IsThere() => Vector3.Distance(Card.Position, Goal) <= 0.01f;

    protected override void KeepMotion()
    {
        var next = Vector3.Lerp(Card.Position, Goal, Share);
        Card.Position = withZ ? next : next with { z = Depth };
    }

    protected override void Arrive()
    {
        withZ = false;
        Card.Position = Target with { z = Depth };
    }
}
