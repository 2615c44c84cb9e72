namespace Tools.UI.Card;

/// <summary>Chosen by a drag: rises while the pointer is above the hand, and sinks back when it returns there.</summary>
public sealed class FanletDragSelect(IFanlet handler) : LiftedCardState(handler)
{
    private const float HOVER_Y = 1, CARD_HUD_EDGE_Y = -4.5f;

    public override void OnUpdate()
    {
        if (Handler.MainCamera is { } camera && camera.ToWorld((Vector3)Handler.Input.MousePosition).y < CARD_HUD_EDGE_Y)
            ResetValues();
        else
            Handler.MoveTo(StartPosition + new Vector3(0, HOVER_Y, 0), Parameters.HoverSpeed);
    }
}
