namespace Tools.UI.Card;

/// <summary>A place on which the player lets go of a card.</summary>
public abstract class UiBaseDropZone : Component
{
    public FanletHand CardHand = null!;
    public UiMouseInputProvider MyInput = null!;

    public abstract void OnPointerUp(PointerEvent e);

    protected override void OnWake()
    {
        // A press elsewhere that ends here is a drop.
        MyInput.OnPointerUp += OnPointerUp;
        MyInput.OnDrop += OnPointerUp;
    }
}

/// <summary>Plays the chosen card.</summary>
public sealed class UiZoneBattleField : UiBaseDropZone
{
    public override void OnPointerUp(PointerEvent e) => CardHand.PlaySelected();
}

/// <summary>Takes the chosen card back.</summary>
public sealed class UiZoneHand : UiBaseDropZone
{
    public override void OnPointerUp(PointerEvent e) => CardHand.Unselect();
}
