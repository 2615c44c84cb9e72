namespace Tools.UI.Card;

/// <summary>Sorts the cards that bring heroes onto the field or move them.</summary>
public sealed class FanletHandSorter_Move : FanletHandSorter;
