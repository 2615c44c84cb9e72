namespace Tools.UI.Card;

/// <summary>Lays out the cards that bring heroes onto the field or move them.</summary>
public sealed class FanletBender_Move : FanletBender;
