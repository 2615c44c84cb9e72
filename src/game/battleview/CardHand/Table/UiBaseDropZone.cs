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
