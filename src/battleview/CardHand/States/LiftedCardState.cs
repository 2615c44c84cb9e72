namespace Tools.UI.Card;

/// <summary>Out of the fan for a while. The card returns to where it was.</summary>
public abstract class LiftedCardState(FanletHandComponent card) : UiBaseCardState(card)
{
    private Vector3 turn;

    protected Vector3 StartPosition { get; private set; }

    public override void OnEnterState()
    {
        // One that is chosen on its way returns to where it was going.
        StartPosition = Card.Movement.IsOperating ? Card.Movement.Target : Card.Transform.Position;
        turn = Card.Rotation.IsOperating ? Card.Rotation.Target : Card.Transform.Euler;
        Card.Movement.StopMotion();
        Card.Show(forward: true, light: 1);
    }

    public override void OnExitState()
    {
        Card.Show(forward: false, light: 1);
        Return();
        Card.TakesPointer = false;
    }

    protected void Return()
    {
        Card.Rotation.Execute(turn, Look.RotationSpeed);
        Card.Movement.Execute(StartPosition, Look.HoverSpeed);
        Card.Scale.Execute(Card.Size, Look.ScaleSpeed);
    }

    /// <summary>Stands upright and larger over the others, at a height of its own whatever its place in the fan.</summary>
    protected void Lift(float level)
    {
        var height = Card.MyRenderer.Bounds.Size.y / 2 + Look.HoverHeight;
        Card.Movement.Execute(StartPosition with { y = level + 0.1f * Card.NearerEdge * height }, Look.HoverSpeed);
        Card.Scale.Execute(Card.Size * Look.HoverScale, Look.ScaleSpeed);
        if (!Look.HoverRotation)
            Card.Rotation.Execute(default, Look.RotationSpeed);
    }
}
