namespace Scripts.GameMap;

public static class GameMapCardsProviderFactory
{
    public static IGameMapCardsProvider CreateFromBag(RpgCardBag bag) => new RpgRuntimeCardsProvider(bag);
    public static IGameMapCardsProvider CreateDemo() => new SampleGameMapCardsProvider();
}
