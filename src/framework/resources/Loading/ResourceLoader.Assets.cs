using MLib.Files;

namespace Corvane.ResourceManager;

public static partial class ResourceLoader
{
    private static readonly string[]
        TextExts = [".txt", ".html", ".htm", ".xml", ".json", ".csv", ".yaml"],
        BinExts = [".bytes"];

    // At once. What is missing is null.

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

    // Beside the frames, from the main thread. A weight is the load's share of the progress that players see: 1 for an asset,
    // 100 for a scene. Where a callback takes the result, a failure is only logged.

    public static async Task<T?> LoadAssetAsync<T>(string path, float weight = 1) where T : class => await LoadAssetAsync(typeof(T), path, weight) as T;

    public static Task<EngineObject?> LoadAssetAsync(Type type, string path, float weight = 1)
    {
        RefuseTemplates(type, "LoadAsset");
        return CheckBeforeLoad().LoadAssetAsync(type, path, weight);
    }

    public static void LoadAssetAsync<T>(string path, Action<T?>? callback, float weight = 1) where T : class =>
        LoadAssetAsync(typeof(T), path, weight).OnEnd(asset => callback?.Invoke(asset as T), LogUncatched);

    public static void LoadAssetAsync(Type type, string path, Action<EngineObject?>? callback, float weight = 1) =>
        LoadAssetAsync(type, path, weight).OnEnd(callback, LogUncatched);

    /// <summary>A failure is logged and gives null.</summary>
    public static async Task<EngineObject?> SafeLoadAssetAsync(Type type, string path, float weight = 1)
    {
        try
        {
            return await LoadAssetAsync(type, path, weight);
        }
        catch (Exception e)
        {
            LogUncatched(e);
            return null;
        }
    }

    /// <inheritdoc cref="SafeLoadAssetAsync"/>
    public static async Task<T?> SafeLoadAssetAsync<T>(string path, float weight = 1) where T : class => await SafeLoadAssetAsync(typeof(T), path, weight) as T;

    public static async Task<T[]> LoadAllAssetsInABAsync<T>(string path, float weight = 1) where T : class =>
        [.. (await LoadAllAssetsInABAsync(typeof(T), path, weight)).Cast<T>()];

    public static Task<EngineObject[]> LoadAllAssetsInABAsync(Type type, string path, float weight = 1)
    {
        RefuseTemplates(type, "LoadAllAsset");
        return OrEmpty(CheckBeforeLoad().LoadAllAssetAsync(type, SmartGetPath(path), weight));
    }

    public static void LoadAllAssetsInABAsync<T>(string path, Action<T[]>? callback, float weight = 1) where T : class =>
        LoadAllAssetsInABAsync<T>(path, weight).OnEnd(callback, LogUncatched);

    public static void LoadAllAssetsInABAsync(Type type, string path, Action<EngineObject[]>? callback, float weight = 1) =>
        LoadAllAssetsInABAsync(type, path, weight).OnEnd(callback, LogUncatched);

    /// <summary>All of them at once; those that fail are left out.</summary>
    public static async Task<T[]> LoadAllAssetExAsync<T>(string assetFolder, bool topOnly, params string[] ext) where T : class =>
        [.. (await LoadAllAssetExAsync(typeof(T), assetFolder, topOnly, ext)).Cast<T>()];

    public static async Task<EngineObject[]> LoadAllAssetExAsync(Type type, string assetFolder, bool topOnly, params string[] ext)
    {
        RefuseTemplates(type, "LoadAllAssetEx");
        CheckBeforeLoad();
        var clock = new LoadClock();
        var found = await Task.WhenAll(GetAllAssetsInFolder(assetFolder, topOnly, ext).Select(key => SafeLoadAssetAsync(type, key)));
        EngineObject[] loaded = [.. found.OfType<EngineObject>()];
        TraceFolder("[{0}] [{1} {2}] AsyncAllLoaded {3}个 [{4} {5}帧]", string.Join(",", ext), assetFolder, topOnly, loaded.Length, clock);
        return loaded;
    }

    public static void LoadAllAssetExAsync<T>(string assetFolder, bool topOnly, Action<T[]>? callback, params string[] ext) where T : class =>
        LoadAllAssetExAsync<T>(assetFolder, topOnly, ext).OnEnd(callback, LogUncatched);

    public static void LoadAllAssetExAsync(Type type, string assetFolder, bool topOnly, Action<EngineObject[]>? callback, params string[] ext) =>
        LoadAllAssetExAsync(type, assetFolder, topOnly, ext).OnEnd(callback, LogUncatched);

    public static Task<T[]> LoadAllAssetEasyAsync<T>(string dir, bool topOnly) where T : class =>
        LoadAllAssetExAsync<T>(dir, topOnly, ExtensionsOf(typeof(T)));

    public static void LoadAllAssetEasyAsync<T>(string dir, bool topOnly, Action<T[]>? callback) where T : class =>
        LoadAllAssetEasyAsync<T>(dir, topOnly).OnEnd(callback, LogUncatched);

    public static Task<Sprite[]> LoadAssetSubAstSpriteAsync(string path, string name, float weight = 1) =>
        OrEmpty(CheckBeforeLoad().LoadAssetSubAstSpriteAsync(SmartGetPath(path), name, weight));

    public static void LoadAssetSubAstSpriteAsync(string path, string name, Action<Sprite[]>? callback) =>
        LoadAssetSubAstSpriteAsync(path, name, 10).OnEnd(callback, LogUncatched);

    public static Task<SceneObject?> LoadPrefabCachedAsync(string assetPath, float weight = 1) => CheckBeforeLoad().LoadPrefabCachedAsync(assetPath, weight);

    public static void LoadPrefabCachedAsync(string assetPath, Action<SceneObject?>? onLoaded, float weight = 1) =>
        LoadPrefabCachedAsync(assetPath, weight).OnEnd(onLoaded, LogUncatched);

    /// <param name="state">Goes to the callback, which then needs to remember nothing.</param>
    public static void LoadPrefabCachedAsyncQuick(string assetPath, object? state, Action<SceneObject?, object?> onLoaded, float weight = 1) =>
        LoadPrefabCachedAsync(assetPath, weight).OnEnd(template => onLoaded(template, state), LogUncatched);

    /// <param name="path">The scene's key; its extension may be missing.</param>
    /// <param name="add">It joins the open scenes instead of taking their place.</param>
    /// <param name="touchAO">Gets the load itself.</param>
    public static Task LoadSceneAsync(string path, bool add = false, float weight = 100, Action<Loading<Scene>>? touchAO = null) =>
        Manager.LoadSceneAsync(path.AddExtIfNotHas(Scene.Extension), add, weight, touchAO);

    /// <summary>Opens the bundle that holds a key, with those it needs.</summary>
    public static (string Key, Bundle? Bundle) WarmupAB(string pathKey) => Manager.WarmupAB(pathKey);
    public static Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey) => Manager.WarmupABAsync(pathKey);

    /// <summary>Starts it if need be.</summary>
    public static void WarmUp(string reason)
    {
        AutoStartIf();
        logger.Info("ResourceLoader#{0} 完成预热 [{1}].", ResourceLoaderStatus.RunCount - 1, reason);
    }

    public static void WarmupSync() => Running.WarmupSync();

    private static async Task<T[]> OrEmpty<T>(Task<T[]?> loading) => await loading ?? [];

    // Which assets there are.

    /// <summary>Only while it runs.</summary>
    public static bool ExistPath(string path) => Running.ContainsPathKey(path);

    public static IEnumerable<string> GetAllAssets(Func<string, bool> condition) => Manager.GetAllAssets(condition);

    /// <summary>The keys in a folder whose file has one of the extensions.</summary>
    /// <param name="topOnly">Without those in the folders below.</param>
    public static string[] GetAllAssetsInFolder(string assetFolder, bool topOnly, params string[] filterExt) =>
        [.. Manager.GetAllAssetsInFolder(assetFolder, topOnly, filterExt)];

    /// <summary>As <see cref="GetAllAssetsInFolder"/>, without an array. The caller disposes of the list.</summary>
    public static KXPooledListT<string> GetAllAssetsInFolderPL(string owner, string assetFolder, bool topOnly, params string[] filterExt)
    {
        var list = KXPooledList.Create<string>(owner);
        foreach (var key in Manager.GetAllAssetsInFolder(assetFolder, topOnly, filterExt))
            list.Add(key);
        return list;
    }

    public static string[] GetAllTextAssetPathsInFolder(string assetFolder, bool topOnly) => GetAllAssetsInFolder(assetFolder, topOnly, TextExts);
    public static string[] GetAllBinAssetPathsInFolder(string assetFolder, bool topOnly) => GetAllAssetsInFolder(assetFolder, topOnly, BinExts);

    /// <summary>Each text is read when the sequence comes to it.</summary>
    public static IEnumerable<KeyValuePair<string, string?>> GetAllTextsInFolder(string assetFolder, bool topOnly) =>
        GetAllTextAssetPathsInFolder(assetFolder, topOnly).Select(static key => KeyValuePair.Create(key, LoadText(key)));

    public static KeyValuePair<string, byte[]?>[] GetAllBinsInFolder(string assetFolder, bool topOnly) =>
        [.. GetAllBinAssetPathsInFolder(assetFolder, topOnly).Select(static key => KeyValuePair.Create(key, LoadBinary(key)))];

    /// <summary>A folder was loaded, for those who trace it.</summary>
    private static void TraceFolder(string format, string what, string assetFolder, bool topOnly, int count, LoadClock clock)
    {
        if (assetLogger.IsTraceEnabled)
            assetLogger.Trace(format, what, assetFolder, topOnly ? "根目录" : "所有目录", count, clock.Cost, clock.Frames);
    }

    // Straight from bundle files, past mods and index. Old code still does this.

    [Obsolete("请不要直接使用AssetBundle")]
    public static Bundle? LoadFromHotpatchingFile(string file) => OpenFile(file);

    /// <param name="path">The asset, if it isn't called like the file.</param>
    [Obsolete("请使用LoadAsset<TextAsset>")]
    public static string LoadAssetbundleText(string file, string? path)
    {
        var key = string.IsNullOrEmpty(path) ? file : path;
        var bundle = World.Current.Assets.OpenBundle(HotPatch.GetABFilePath(file)) ?? throw new FileNotFoundException(file);
        return bundle.Get<TextAsset>(key)?.Text ?? throw new KeyNotFoundException($"{file} has no text {key}");
    }

    /// <summary>What is built in, unless the bundle has something of the same name.</summary>
    [Obsolete("请不要使用这个函数")]
    public static IEnumerable<T> LoadAllResourceCombineAssetBundle<T>(string resourceName, string assetbundleName) where T : EngineObject
    {
        var assets = World.Current.Assets;
        var bundle = assets.OpenBundle(HotPatch.GetABFilePath(assetbundleName)) ?? throw new FileNotFoundException(assetbundleName);
        var builtIn = assets.BuiltIn.KeysOf(typeof(T)).Where(key => key.StartsWithG(resourceName)).Select(assets.BuiltIn.Get<T>).OfType<T>();
        return bundle.All<T>().Concat(builtIn).DistinctBy(static asset => asset.Name);
    }

    internal static Bundle? OpenFile(string file)
    {
        ABMAbstract.BundleLogger.Info("AB [{0}] 被废止Loading...", file);
        var bundle = World.Current.Assets.OpenBundle(HotPatch.GetABFilePath(file.ToLowerInvariant()));
        if (bundle is null)
            ABMAbstract.BundleLogger.Error("AB [{0}] 被废止 Load Failed. ", file);
        else
            ABMAbstract.BundleLogger.Info("AB [{0}] 被废止 Loaded.", file);
        return bundle;
    }
}

/// <summary>What a load has taken so far, for those who trace it.</summary>
internal readonly struct LoadClock()
{
    private readonly BirthCer birth = BirthCer.New();
    private readonly FrameCountCer start = FrameCountCer.New;

    public string Cost => birth.AgeStr;
    public int Frames => start.Age;
}

/// <summary>Something was to be loaded at once that is being loaded beside the frames.</summary>
public sealed class AssetLoadSyncConflictException(string message) : AppCodeBugException(message);
