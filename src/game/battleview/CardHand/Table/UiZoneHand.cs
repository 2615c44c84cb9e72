namespace Tools.UI.Card;

/// <summary>Takes the chosen card back.</summary>
public sealed class UiZoneHand : UiBaseDropZone
{
    public override void OnPointerUp(PointerEvent e) => CardHand.Unselect();
}
