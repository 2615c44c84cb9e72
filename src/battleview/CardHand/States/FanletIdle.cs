namespace Tools.UI.Card;

/// <summary>Lies in the hand. One that is still on its way can be pressed as soon as the eye takes it for arrived.</summary>
public sealed class FanletIdle(FanletHandComponent card) : UiBaseCardState(card)
{
    private const float Near = 0.25f;

    private bool isThere;

    public override void OnEnterState()
    {
        Card.Show(forward: false, light: 1);
        Card.Scale.Execute(Card.Size, Look.ScaleSpeed);
        Card.TakesPointer = isThere = false;
        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (!isThere && (!Card.Movement.IsOperating || Vector2.Distance(Card.Transform.Position, Card.Movement.Target) < Near))
            Card.TakesPointer = isThere = true;
    }
}
