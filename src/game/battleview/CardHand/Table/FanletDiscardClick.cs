namespace Tools.UI.Card;

/// <summary>A click plays any card.</summary>
public sealed class FanletDiscardClick : Component
{
    public FanletTable Table = null!;

    protected override void OnWake() => Get<UiMouseInputProvider>()?.OnPointerClick += _ => Table.PlayCard();
}
