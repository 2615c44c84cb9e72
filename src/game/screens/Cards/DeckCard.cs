namespace QinglanValley;

/// <summary>What formations show of a card.</summary>
/// <param name="Quality">Chooses its frame.</param>
/// <param name="Level">As it is written on the card.</param>
public sealed record DeckCard(string Key, CardType Type, string Name, string? Quality, string Level, RageCost Cost)
{
    /// <summary>One of the player's cards; none when he doesn't have it any more.</summary>
    /// <param name="bonus">What is written behind its own level.</param>
    public static DeckCard? Of(GameData player, string key, CardType type, string bonus)
    {
        if (player.GetGameCardByKey(key) is not { } card)
            return null;
        var level = player.GetCurLevel(key, (int)(type == CardType.Role ? GameCardType.HERO : GameCardType.SKILL));
        return new(key, type, card.showname ?? "", card.quality, $"{level}{bonus}级", RageCost.Of(key, type, level));
    }
}
