namespace Tools.UI.Card;

/// <summary>Lies in the hand, but can't be played now.</summary>
public sealed class FanletDisable(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState() => Disable();
}
