namespace K7.BattleSystem;

/// <summary>Where a card is.</summary>
public enum CardState
{
    InDrawPile = 0,
    OnHand = 1,

    /// <summary>Paid; it takes effect soon.</summary>
    InExecutingQueue = 2,
    Executing = 3,
    Discard = 4,

    /// <summary>Out of the battle for good.</summary>
    Cost = 5,
}
