/*
 * Makes copies of templates by path, at once or after an awaited load. The public overloads fetch
 * the cached template and hand it to one of two Copy methods, and the generic ones return a T got
 * from the copy. Copy gives null without a template, instantiates plainly when PathConfigDict has
 * no entry for the path, and otherwise spawns from a pool and then moves the copy to where the
 * caller wants it.
 */
namespace Corvane.ResourceManager;

// Copies of templates. Those with settings for a pool come from it.
public static partial class ResourceLoader
{
    /// <summary>Null when there is no such template.</summary>
    public static SceneObject? CreatePrefabInstance(string path, Transform? parent = null, bool worldPositionStays = false) =>
        Copy(LoadPrefabCached(path), path, parent, worldPositionStays);

    public static SceneObject? CreatePrefabInstance(string path, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Copy(LoadPrefabCached(path), path, position, rotation, parent);

    public static T? CreatePrefabInstance<T>(string prefabPath) where T : class => CreatePrefabInstance(prefabPath)?.Get<T>();

    /// <summary>
    /// The weight goes only to the load. The parent is first used after the await, so it has to
    /// outlive the load.
    /// </summary>
    public static async Task<SceneObject?> CreatePrefabInstanceAsync(string path, float weight = 1, Transform? parent = null, bool worldPositionStays = false) =>
        Copy(await LoadPrefabCachedAsync(path, weight), path, parent, worldPositionStays);

    public static async Task<SceneObject?> CreatePrefabInstanceAsync(
        string path, Vector3 position, Quaternion rotation, Transform? parent = null, float weight = 1) =>
        Copy(await LoadPrefabCachedAsync(path, weight), path, position, rotation, parent);

    public static async Task<T?> CreatePrefabInstanceAsync<T>(string prefabPath) where T : class => (await CreatePrefabInstanceAsync(prefabPath))?.Get<T>();

    /// <summary>Whether there are settings for a pool of this template.</summary>
    public static bool CanBePooled(string prefabPath) => PoolConfig.PathConfigDict.ContainsKey(prefabPath);

    private static SceneObject? Copy(SceneObject? template, string path, Transform? parent, bool worldPositionStays)
    {
        if (template is null || !CanBePooled(path))
            return template?.Instantiate(parent, worldPositionStays);
        var clone = Spawn(template, path);
        // Without a parent the copy stays where Spawn put it.
        if (parent is not null)
            clone?.Transform.SetParent(parent, worldPositionStays);
        return clone;
    }

    private static SceneObject? Copy(SceneObject? template, string path, Vector3 position, Quaternion rotation, Transform? parent)
    {
        if (template is null || !CanBePooled(path))
            return template?.Instantiate(position, rotation, parent);
        var clone = Spawn(template, path);
        if (clone is null)
            return null;
        // The parent comes first: setting it with keepWorld false can shift the copy in the world,
        // which would spoil a world position written earlier.
        clone.Transform.SetParent(parent, keepWorld: false);
        (clone.Transform.Position, clone.Transform.Rotation) = (position, rotation);
        return clone;
    }
}
