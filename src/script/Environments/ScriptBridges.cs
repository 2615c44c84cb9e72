namespace K7.GameMap;

/// <summary>The classes whose static operations scripts call, by their names. A library adds its own when it is linked.</summary>
public static class ScriptBridges
{
    private static readonly List<Type> bridges = [typeof(LuaExecutor), typeof(LuaContext)];

    public static IReadOnlyList<Type> All => bridges;

    /// <summary>Environments that exist already don't get it.</summary>
    public static void Add(Type bridge)
    {
        if (!bridges.Contains(bridge))
            bridges.Add(bridge);
    }
}
