namespace Tools.UI.Card;

/// <summary>What a card in a hand is doing.</summary>
public enum CardState
{
    None,
    /// <summary>On its way into the hand.</summary>
    Draw,
    Idle,
    Disable,
    /// <summary>Lifted, upright and larger than the others.</summary>
    Select,
}
