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

/// <param name="Path">The template's key.</param>
/// <param name="Cap">The most copies that its pool has, at work or idle; 0 for any number.</param>
/// <param name="Preload">How many are made before anybody asks.</param>
public sealed record KXTemplatePoolConfig(string Path, int Cap, int Preload, NotificationTypeTP NotifyType = NotificationTypeTP.None)
{
    internal string Name { get; } = System.IO.Path.GetFileNameWithoutExtension(Path).ToLowerInvariant();
}

/// <summary>Whether copies from a pool hear that they are taken and given back.</summary>
public enum NotificationTypeTP
{
    None,

    /// <summary>Tells those components that are <see cref="ISpawnDespawnReceivable"/>.</summary>
    SendMessage,
}

/// <summary>A component that wants to know when its object leaves a pool, and when it comes back.</summary>
public interface ISpawnDespawnReceivable
{
    void OnSpawn();
    void OnDespawn();
}
