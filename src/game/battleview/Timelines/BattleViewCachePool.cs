namespace K7.BattleGUI;

/// <summary>Keeps the timelines of all skills, so that no fighter's first blow waits until his is read.</summary>
public static class BattleViewCachePool
{
    internal const string Skills = "Assets/BuildSource/Skills/";

    /// <summary>By their keys; until they are read, those that are on their way.</summary>
    private static readonly Dictionary<string, Loading<Timeline>> m_CachedTimelineDic = [];

    /// <summary>Reads them on other threads. What was kept before goes.</summary>
    public static void CacheAll(World world)
    {
        ClearAll();
        foreach (var key in world.Assets.Keys)
        {
            if (key.StartsWith(Skills, StringComparison.Ordinal) && key.EndsWith(".playable", StringComparison.Ordinal))
                m_CachedTimelineDic[key] = world.Assets.GetAsync<Timeline>(key);
        }
    }

    /// <summary>After the battle they may go, with all pictures of their effects.</summary>
    public static void ClearAll() => m_CachedTimelineDic.Clear();
}
