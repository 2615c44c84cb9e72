namespace Tools.UI.Card;

/// <summary>Chosen by a drag: rises while the pointer is above the hand, and sinks back when it returns there.</summary>
public sealed class FanletDragSelect(FanletHandComponent card) : LiftedCardState(card)
{
    private const float HOVER_Y = 1, CARD_HUD_EDGE_Y = -4.5f;

    public override void OnUpdate()
    {
        if (Card.MainCamera is { } camera && camera.ToWorld((Vector3)Card.MyInput.MousePosition).y < CARD_HUD_EDGE_Y)
            Return();
        else
            Card.Movement.Execute(StartPosition + new Vector3(0, HOVER_Y, 0), Look.HoverSpeed);
    }
}
