namespace Scripts.GameMap;

/// <summary>The cards of a chapter, as they are when this is made.</summary>
public sealed class RpgRuntimeCardsProvider(RpgCardBag bag) : IGameMapCardsProvider
{
    public IEnumerable<GameMapCard> Cards { get; } =
        [.. bag.Cards.Select(card => new GameMapCard(GameMapCard.CardType.Function, card.Key, card.Level, Cost: 0, Hp: 0, MaxHp: 0))];
}
