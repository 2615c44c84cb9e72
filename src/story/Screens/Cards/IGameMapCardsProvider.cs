namespace Scripts.GameMap;

public interface IGameMapCardsProvider
{
    IEnumerable<GameMapCard> Cards { get; }
}
