namespace Tools.UI.Card;

/// <summary>The cards that bring heroes onto the field or move them.</summary>
public sealed class FanletHand_Move : FanletHand;
