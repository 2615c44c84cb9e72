/*
 * Starts the card at its drawing size and enables it when its movement ends.
 */
namespace Tools.UI.Card;

/// <summary>Grows while its hand moves it to its place.</summary>
public sealed class FanletDraw(FanletHandComponent card) : UiBaseCardState(card)
{
    public override void OnEnterState()
    {
        Card.TakesPointer = false;
        Card.Transform.LocalScale = Card.Size * Look.StartSizeWhenDraw;
        Card.Grows(1 / Look.StartSizeWhenDraw);
        Card.Scale.Execute(Card.Size, Look.ScaleSpeed);
        Card.Movement.OnFinishMotion += Card.Enable;
    }

    /// <summary>
    /// Without this, the end of later movements would enable the card too.
    /// </summary>
    public override void OnExitState() => Card.Movement.OnFinishMotion -= Card.Enable;
}
