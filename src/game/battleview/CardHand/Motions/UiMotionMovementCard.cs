namespace Tools.UI.Card;

/// <summary>Moves a card over the screen. At rest, how near it lies to the viewer follows from its place among its siblings.</summary>
public sealed class UiMotionMovementCard(IFanlet handler) : UiMotionBaseCard(handler)
{
    private bool withZ;

    private float Depth => (Card.Parent?.Position.z ?? 0) - Card.SiblingIndex * 2 / 3f;

    private Vector3 Goal => withZ ? Target : Target with { z = Card.Position.z };

    public override void Execute(Vector3 vector, float speed, float delay = 0, bool withZ = false)
    {
        this.withZ = withZ;
        base.Execute(vector, speed, delay, withZ);
    }

    protected override bool CheckFinalState() => Vector3.Distance(Card.Position, Goal) <= Threshold;

    protected override void KeepMotion()
    {
        var next = Vector3.Lerp(Card.Position, Goal, Share);
        Card.Position = withZ ? next : next with { z = Depth };
    }

    protected override void OnMotionEnds()
    {
        withZ = false;
        Card.Position = Target with { z = Depth };
    }
}
