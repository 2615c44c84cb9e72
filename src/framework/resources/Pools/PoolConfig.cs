namespace Corvane.ResourceManager;

/// <summary>The pools of templates that the program wants.</summary>
public static class PoolConfig
{
    private static Dictionary<string, KXTemplatePoolConfig> byPath = [], byName = [];

    public static IReadOnlyDictionary<string, KXTemplatePoolConfig> PathConfigDict => byPath;

    /// <summary>By the name of the file, without its extension and in lower case.</summary>
    public static IReadOnlyDictionary<string, KXTemplatePoolConfig> NameConfigDict => byName;

    /// <summary>Every pool by its template.</summary>
    internal static Dictionary<SceneObject, TemplatePool> PrefabPoolDict { get; } = [];

    /// <summary>Two settings for one template are a mistake, and then nothing changes.</summary>
    public static void ResetPoolConfig(IEnumerable<KXTemplatePoolConfig> configs)
    {
        var all = configs.ToList();
        (byPath, byName) = (all.ToDictionary(static one => one.Path, StringComparer.Ordinal), all.ToDictionary(static one => one.Name, StringComparer.Ordinal));
        foreach (var pool in PrefabPoolDict.Values)
            pool.ResetPropertiesFromConfig();
    }
}
