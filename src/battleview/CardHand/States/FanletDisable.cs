namespace Tools.UI.Card;

/// <summary>Lies in the hand, but can't be played now.</summary>
public sealed class FanletDisable(FanletHandComponent card) : UiBaseCardState(card)
{
    public override void OnEnterState() => Disable();
}
