using System.Collections;

namespace Corvane.ResourceManager.Impl;

/// <summary>
/// Loads beside the frames, for the main thread. Who asks for something that is on its way already gets the same, also when
/// that is a failure.
/// </summary>
public sealed class SmartAssetLoaderAsync : KXSingleton<SmartAssetLoaderAsync>
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Bundle");

    private readonly Dictionary<(World World, string Path), (Loading<Bundle> Request, Task<Bundle?> Done)> bundles = [];
    private readonly Dictionary<(object Home, string Key, Type Type), Task<object?>> others = [];

    /// <summary>The bundle of a file, and whether it wasn't on its way already.</summary>
    public async Task<(bool First, Bundle? Bundle)> LoadAssetBundleAsyncIfFirst(string path)
    {
        CheckThread();
        var key = (World: World.Current, Path: path);
        if (bundles.TryGetValue(key, out var running))
            return (false, await running.Done);
        var request = key.World.Assets.OpenBundleAsync(path);
        bundles.Add(key, (request, request.AsTask()));
        try
        {
            return (true, await request);
        }
        finally
        {
            bundles.Remove(key);
        }
    }

    /// <summary>Ends the load of a file at once, if there is one. Whoever waits for it gets the same bundle later.</summary>
    public bool ABLoadingAsyncToSync(string abNameDbgOnly, string strFullPath, out Bundle? ab)
    {
        ab = null;
        if (!PlatformAware.IsInMainThread || !bundles.TryGetValue((World.Current, strFullPath), out var running))
            return false;
        logger.Trace("AB[{0}] Loading [{1}] (覆盖异步) 异步完成{2}", abNameDbgOnly, strFullPath, running.Request.IsDone);
        ab = running.Request.Result;
        return true;
    }

    /// <param name="path">The key of the scene.</param>
    /// <param name="add">It joins the open ones.</param>
    /// <param name="touchAO">Gets the load itself.</param>
    public Task LoadSceneAsync(string path, bool add, float weight, Action<Loading<Scene>>? touchAO) =>
        Join(World.Current, path, typeof(Scene), weight, async progress =>
        {
            var loading = World.Current.Scenes.Load(path, add);
            touchAO?.Invoke(loading);
            return await progress.Follow(loading);
        });

    /// <summary>Everything of a type in an open bundle, as one load.</summary>
    public async Task<EngineObject[]> LoadAllAssetAsync(Bundle ab, Type type, float weight) =>
        (EngineObject[])(await Join(ab, $"{ab.Name}[All]{type.Name}", type, weight, progress => LoadEach<EngineObject>(progress, ab, ab.KeysOf(type), type)))!;

    /// <summary>The sprites of that name in an open bundle, as one load.</summary>
    public async Task<Sprite[]> LoadAssetSubAstSpriteAsync(Bundle ab, string name, float weight) =>
        (Sprite[])(await Join(ab, $"{ab.Name}[SubAst]{name}", typeof(Sprite), weight, progress => LoadEach<Sprite>(progress, ab, SpritesNamed(ab, name), typeof(Sprite))))!;

    /// <summary>Runs a routine with the frames, without waiting for it.</summary>
    public static void FromCoroutine(IEnumerator routine) => KXActionMB.Instance.StartRoutine(routine);

    public void ThrowIfAssetBundleLoading(string path)
    {
        if (bundles.ContainsKey((World.Current, path)))
            throw new AssetLoadSyncConflictException($"上层程序编写错误: 当前AB包正在异步加载，无法同步加载[{path}]");
    }

    public void ThrowIfSceneLoading(string path)
    {
        if (others.ContainsKey((World.Current, path, typeof(Scene))))
            throw new AssetLoadSyncConflictException($"上层程序编写错误: 当前Scene正在异步加载，无法同步加载[{path}]");
    }

    /// <summary>What is on its way, a line each.</summary>
    public string Dump() => string.Join("\r\n", bundles.Keys.Select(static load => load.Path).Concat(others.Keys.Select(static load => load.Key)));

    /// <param name="home">Whose key it is.</param>
    internal Task<object?> Join(object home, string key, Type type, float weight, Func<AssetAsyncLoadProgress, Task<object?>> load)
    {
        CheckThread();
        if (others.TryGetValue((home, key, type), out var running))
            return running;
        var task = Run();
        if (!task.IsCompleted)
            others.Add((home, key, type), task);
        return task;

        async Task<object?> Run()
        {
            var progress = ProgressHolder.Start(weight, key);
            object? result = null;
            try
            {
                return result = await load(progress);
            }
            finally
            {
                others.Remove((home, key, type));
                ProgressHolder.End(progress, result is Array all ? all.Length : result is null ? 0 : 1);
            }
        }
    }

    /// <summary>By the whole key, or as people call it.</summary>
    internal static IEnumerable<string> SpritesNamed(Bundle bundle, string name) =>
        bundle.KeysOf(typeof(Sprite)).Where(key => key == name || Path.GetFileNameWithoutExtension(key) == Path.GetFileNameWithoutExtension(name));

    private static async Task<object?> LoadEach<T>(AssetAsyncLoadProgress progress, Bundle bundle, IEnumerable<string> keys, Type type) where T : class
    {
        var loads = keys.Select(key => bundle.GetAsync(key, type)).ToArray();
        progress.Follow(loads);
        return (await Task.WhenAll(loads.Select(static load => load.AsTask()))).OfType<T>().ToArray();
    }

    private static void CheckThread() => Mini.ThrowIfFalse(PlatformAware.IsInMainThread, "程序编写错误：从后台加载资源");
}

/// <summary>Has the engine find assets where the managers have them.</summary>
internal sealed class ManagedAssets(IAssetBundleManager manager) : IAssetSource
{
    public IEnumerable<string> Keys => manager.GetAllAssets(static _ => true);
    public string? Resolve(string key) => manager.Resolve(key);
    public Bundle? Open(string key) => manager.BundleOf(key);
}
