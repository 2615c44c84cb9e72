namespace Tools.UI.Card;

/// <summary>A click draws a card.</summary>
public sealed class FanletDrawerClick : Component
{
    public FanletTable Table = null!;

    protected override void OnWake() => Get<UiMouseInputProvider>()?.OnPointerClick += _ => Table.DrawCard();
}
