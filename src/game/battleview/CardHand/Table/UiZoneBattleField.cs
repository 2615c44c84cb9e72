namespace Tools.UI.Card;

/// <summary>Plays the chosen card.</summary>
public sealed class UiZoneBattleField : UiBaseDropZone
{
    public override void OnPointerUp(PointerEvent e) => CardHand.PlaySelected();
}
