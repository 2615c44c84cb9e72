namespace QinglanValley;

/// <summary>What formations show of a card.</summary>
/// <param name="Quality">Chooses its frame.</param>
/// <param name="Level">As it is written on the card.</param>
public sealed record DeckCard(string Key, CardType Type, string Name, string? Quality, string Level, RageCost Cost);
