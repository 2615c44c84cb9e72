namespace Corvane.ResourceManager;

// At once. What is missing is null.
public static partial class ResourceLoader
{
    public static T? LoadAsset<T>(string path) where T : class => LoadAsset(typeof(T), path) as T;

    public static EngineObject? LoadAsset(Type type, string path)
    {
        RefuseTemplates(type, "LoadAsset");
        return CheckBeforeLoad().LoadAsset(type, path);
    }

    public static string? LoadText(string assetKey) => CheckBeforeLoad().LoadText(assetKey);
    public static byte[]? LoadBytes(string assetKey) => CheckBeforeLoad().LoadBytes(assetKey);
    public static byte[]? LoadBinary(string path) => LoadBytes(path);

    /// <summary>The caller disposes of it.</summary>
    public static Stream? OpenStream(string assetKey) => CheckBeforeLoad().OpenStream(assetKey);

    /// <summary>An object that only serves to be copied.</summary>
    public static SceneObject? LoadPrefabCached(string path) => CheckBeforeLoad().LoadPrefabCached(path);

    /// <summary>Everything of a type in the bundle that holds a folder.</summary>
    public static T[] LoadAllAssetsInAB<T>(string path) where T : class => [.. LoadAllAssetsInAB(typeof(T), path).Cast<T>()];

    public static EngineObject[] LoadAllAssetsInAB(Type type, string path)
    {
        RefuseTemplates(type, "LoadAllAsset");
        return CheckBeforeLoad().LoadAllAsset(type, SmartGetPath(path)) ?? [];
    }

    public static Sprite[] LoadAssetSubAstSprite(string path, string name) => CheckBeforeLoad().LoadAssetSubAstSprite(SmartGetPath(path), name) ?? [];

    /// <summary>Everything below a folder whose file has one of the extensions.</summary>
    public static T[] LoadAllAssetEx<T>(string assetFolder, bool topOnly, params string[] ext) where T : class =>
        [.. LoadAllAssetEx(typeof(T), assetFolder, topOnly, ext).Cast<T>()];

    public static EngineObject[] LoadAllAssetEx(Type type, string assetFolder, bool topOnly, params string[] ext)
    {
        RefuseTemplates(type, "LoadAllAssetEx");
        CheckBeforeLoad();
        var clock = new LoadClock();
        EngineObject[] loaded = [.. GetAllAssetsInFolder(assetFolder, topOnly, ext).Select(key => LoadAsset(type, key)).OfType<EngineObject>()];
        TraceFolder("[{0}] [{1} {2}] AllLoaded {3}个 [{4}]", string.Join(",", ext), assetFolder, topOnly, loaded.Length, clock);
        return loaded;
    }

    /// <summary>For the types that usually come in folders.</summary>
    public static T[] LoadAllAssetEasy<T>(string dir, bool topOnly) where T : class => LoadAllAssetEx<T>(dir, topOnly, ExtensionsOf(typeof(T)));

    private static string[] ExtensionsOf(Type type)
    {
        if (Solo<IResourceLoaderArgs>.One?.ExtraTypeExts?.GetValueOrDefault(type) is { } own)
            return own;
        return type == typeof(Sprite) || type == typeof(Texture) ? [".png"]
            : type == typeof(AudioClip) ? [".wav", ".mp3", ".ogg"]
            : throw new AppCodeBugException($"上层程序编写错误：LoadAllAssetEasy不支持[{type}]");
    }
}
