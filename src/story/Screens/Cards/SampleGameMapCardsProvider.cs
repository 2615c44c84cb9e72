namespace Scripts.GameMap;

/// <summary>Two cards to try the panel with.</summary>
public sealed class SampleGameMapCardsProvider : IGameMapCardsProvider
{
    public IEnumerable<GameMapCard> Cards { get; } =
    [
        new(GameMapCard.CardType.Role, "测试角色卡牌", Level: 10, Cost: 3, Hp: 100, MaxHp: 150),
        new(GameMapCard.CardType.Function, "测试功能卡牌", Level: 10, Cost: 3, Hp: 100, MaxHp: 150),
    ];
}
