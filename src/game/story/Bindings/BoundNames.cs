namespace Scripts.GameMap.EventsGraph;

/// <summary>
/// Looks names up that should be there once. A name that is there twice is a mistake of the author: it is logged, and names nothing.
/// </summary>
internal static class BoundNames
{
    public static T? OnlyOne<T>(List<T> all, string? name, Func<T, string?> nameOf, string complaint) where T : class
    {
        T? found = null;
        foreach (var one in all)
        {
            if (nameOf(one) != name)
                continue;
            if (found is not null)
            {
                EngineConsole.Error(complaint + name);
                return null;
            }
            found = one;
        }
        return found;
    }

    public static T? OnlyKey<T>(List<T> all, string key) where T : class, IBound =>
        OnlyOne(all, key, static one => one.Key, "错误：定义了重复的KEY：");

    public static bool HasTwice<T>(IReadOnlyCollection<T> all, IEqualityComparer<T>? comparer = null) => all.Distinct(comparer).Count() != all.Count;
}
