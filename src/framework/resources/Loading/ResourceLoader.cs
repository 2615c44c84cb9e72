using System.Diagnostics;
using KXFrameWork.Component;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// Everything that the game shows, by its key: "Assets/…" with the file's extension. It finds the same as the engine does,
/// so references in templates, <see cref="Assets"/> and this lead to the same objects. It starts when somebody first asks.
/// </summary>
[KXService("ResourceManager")]
public static partial class ResourceLoader
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("RLoader"), assetLogger = KXLogManager.GetLogger("Asset");
    private static IAssetBundleManager? current;
    private static World? world;

    /// <summary>Starts it if need be.</summary>
    private static IAssetBundleManager Manager
    {
        get
        {
            AutoStartIf();
            return current!;
        }
    }

    /// <summary>Starts anew, with the mods that are chosen by now. A start that fails can be tried again.</summary>
    /// <param name="reason">For the log.</param>
    /// <param name="keepABM">What is loaded stays, unless something else has its key now.</param>
    /// <param name="OnAssetsChanged">Gets the loaded assets for which that is so, with their old and new source.</param>
    public static void Reset(string reason, bool keepABM, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null)
    {
        var start = SharedG.TS;
        ShutDown(reason, keepABM);
        var (run, mods) = (ResourceLoaderStatus.RunCount, ResourceLoaderConfig.ModDisabledCompileTime ? "Mod禁用" : "Mod启用");
        var source = ResourceLoaderConfig.LoadFromABAlways ? "AB包" : "文件系统优先";
        logger.Info("ResourceLoader#{0} ►► 开始启动，读取方式 [{1}]/[{2}]", run, source, mods);
        if (KXEngineEnv.IsEditor)
        {
            ApplicationEventHub.OnExit -= StopPlaying;
            ApplicationEventHub.OnExit += StopPlaying;
        }
        try
        {
            SetAssetBundleManagerDevOnly(ModFacadeInner.SmartCreateABM(OnAssetsChanged));
        }
        catch (Exception e)
        {
            logger.Fatal(e, "ResourceLoader#{0} ◄◄◄ 启动失败", run);
            throw;
        }
        // Templates still refer to what somebody may have replaced meanwhile; they are read again.
        if (keepABM && ResourceLoaderStatus.RunCount > 0)
            World.Current.Assets.Release(recent: true);
        ResourceLoaderStatus.BootStackTrace = new StackTrace(1, false).ToString();
        ResourceLoaderStatus.RunCount++;
        logger.Info("ResourceLoader#{0} 启动成功，读取方式 [{1}]/[{2}], 耗时 [{3}]", run, source, mods, SharedG.SinceStr(start));
    }

    public static void ShutDown(string reason, bool keepABM)
    {
        if (current is not null)
        {
            if (!keepABM)
            {
                ResourceLoaderStatus.ShuttingDown = true;
                try
                {
                    ModFacadeInner.DiposeCurrent(reason);
                }
                finally
                {
                    ResourceLoaderStatus.ShuttingDown = false;
                }
            }
            logger.Info("ResourceLoader#{0} ◄◄ 关闭，[{1}] 总加载次数 [{2}].", ResourceLoaderStatus.RunCount - 1, reason, ResourceLoaderStatus.LoadCount);
            if (world is { Assets.Source: ManagedAssets })
                world.Assets.Source = null;
            (current, world) = (null, null);
        }
        ResourceLoaderStatus.LoadCount = 0;
        ResourceLoaderStatus.Started = false;
    }

    public static void AutoStartIf()
    {
        // What was loaded for a world ends with it.
        if (!ResourceLoaderStatus.Started || world != World.Current)
            Reset("自动启动", keepABM: world is null || world == World.Current);
    }

    /// <summary>Starts it if need be, and counts a load.</summary>
    internal static IAssetBundleManager CheckBeforeLoad()
    {
        var manager = Manager;
        ResourceLoaderStatus.LoadCount++;
        return manager;
    }

    /// <summary>From now on everybody gets assets from it.</summary>
    public static void SetAssetBundleManagerDevOnly(IAssetBundleManager abm)
    {
        (current, world) = (abm, World.Current);
        world.Assets.Source = new ManagedAssets(abm);
        Assets.IsTrusted = static key => !key.StartsWithG(ModPathHelper.AllModAssetKeyRoot);
        ResourceLoaderStatus.Started = true;
    }

    /// <summary>The index hasn't been read yet.</summary>
    public static bool IsCold() => Running.IsCold();

    public static void LoadIndex() => Running.LoadIndex();

    /// <summary>A folder's key as the index has it.</summary>
    public static string SmartGetPath(string assetKey) => ResourceLoaderConfig.OldAssetFolderKey ? assetKey.RemoveDirEndTag() : assetKey.AddDirEndSlash();

    /// <summary>Who asked for what is missing; null unless an option wants to know.</summary>
    public static string? SmartStackTraceString() => ResourceLoaderConfig.LogStackWhenNotFound
        ? StackTraceUsageUtils.SmartStackTrace(static method => method.Module.Assembly != typeof(ResourceLoader).Assembly)
        : null;

    public static void LogUncatched(Exception ex) => assetLogger.Fatal(ex, "未捕获异常");

    private static IAssetBundleManager Running => current ?? throw new InvalidOperationException("ResourceLoader尚未启动");

    /// <summary>An editor goes on, with its own choices.</summary>
    private static void StopPlaying()
    {
        ResourceLoaderConfig.LoadFromABAlways = ResourceLoaderConfig.LoadFromABAlwaysWhenStopPlaying;
        ModFacade4App.IncludedMods = ModFacade4App.IncludedModsWhenStopPlaying;
        ShutDown("编辑器下Stop", keepABM: false);
    }

    private static void RefuseTemplates(Type type, string member)
    {
        if (type == typeof(SceneObject))
            throw new AppCodeBugException($"{member} 不支持GameObject，请使用LoadPrefab*");
    }

    // Giving memory back, and seeing what has it.

    private static string AliveAssetsFile => Path.Combine(KXAppEngine.DebugPath, "AliveAssets.txt");

    public static IEnumerable<WeakRefAssetDict<EngineObject>> WeakRefLoadedAssetsDicts => current?.WeakRefLoadedAssetsDicts ?? [];
    public static IEnumerable<WeakRefAssetDict<EngineObject>> WeakRefCreatedAssetsDicts => current?.WeakRefCreatedAssetsDicts ?? [];
    public static IEnumerable<WeakRefAssetDict<SceneObject>> WeakRefPrefabDicts => current?.WeakRefPrefabDicts ?? [];

    public static string AllAliveLoadedAssets => Alive(WeakRefLoadedAssetsDicts);
    public static string AllAliveCreatedAssets => Alive(WeakRefCreatedAssetsDicts);
    public static string AllAlivePrefabs => Alive(WeakRefPrefabDicts);

    /// <summary>Closes all bundles that these assets don't need. What was loaded from the others is gone.</summary>
    public static void UnloadAllExcept(string reasonForDebug, params string[] assertPaths)
    {
        if (current is null)
            return;
        var unloader = KXMemFreeUtils.UnloadLogger;
        using var time = ExeTimer.GetOne("卸载无用Asset({0})".f(reasonForDebug), unloader.Info, unloader.IsDebugEnabled || unloader.IsTraceEnabled, indent: false);
        PoolDestroyExcept(unloader, debug: true, assertPaths);
        current.UnloadAllExcept(assertPaths);
        PoolClearDestoried(unloader);
        if (unloader.IsTraceEnabled)
            unloader.Trace(DumpCurrentPoolStatus());
    }

    /// <summary>Forgets what nobody has any more, and tells how much that was.</summary>
    public static string ClearDeadAssets()
    {
        var counts = new object?[6];
        Clear(WeakRefLoadedAssetsDicts, 0);
        Clear(WeakRefCreatedAssetsDicts, 2);
        Clear(WeakRefPrefabDicts, 4);
        var text = "清理僵尸: AB包资源[{0}]>[{1}], 裸资源[{2}]>[{3}], 预制体[{4}]>[{5}]".f(counts);
        assetLogger.Info(text);
        return text;

        void Clear<T>(IEnumerable<WeakRefAssetDict<T>> kind, int at) where T : EngineObject
        {
            counts[at] = kind.Sum(static dict => dict.Count);
            foreach (var dict in kind)
                dict.ClearDead();
            counts[at + 1] = kind.Sum(static dict => dict.Count);
        }
    }

    public static void DumpAllAliveAssets()
    {
        ClearDeadAssets();
        Directory.CreateDirectory(KXAppEngine.DebugPath);
        File.WriteAllLines(AliveAssetsFile, [
            "__________从AB包加载的活动资源_______________", AllAliveLoadedAssets,
            "__________从裸文件加载的活动资源_______________", AllAliveCreatedAssets,
            "__________活动的Prefab_______________", AllAlivePrefabs]);
    }

    public static string GetAllAliveAssets()
    {
        DumpAllAliveAssets();
        return File.ReadAllText(AliveAssetsFile);
    }

    public static string DumpABMStruct() => current is null ? "当前没有活动的ABM" : IABMUtils.DumpStruct(current);
    public static void DumpABMStruct(string file) => DumpABMStruct().SaveToFile(file);

    public static void DumpUsageInfo(string file)
    {
        if (current is null)
            DumpABMStruct(file);
        else
            IABMUtils.DumpUsageInfo(current, file);
    }

    public static string DumpUsageInfo()
    {
        var file = KXAppEngine.InTemp("AssetUsageInfo.txt");
        DumpUsageInfo(file);
        return File.ReadAllText(file);
    }

    public static void DumpAllLoadedABs() => current?.DumpAllLoadedABs();

    private static string Alive<T>(IEnumerable<WeakRefAssetDict<T>> kind) where T : EngineObject =>
        string.Join("\r\n", kind.SelectMany(static dict => dict.NotNullKeys).Order(StringComparer.Ordinal));

    // Developers ask a running game for these, from another thread.

    [KXRPC] public static string ClearDeadAssetsRemote() => OnMainThread("ClearDeadAssets", ClearDeadAssets);
    [KXRPC] public static string GetAllAliveAssetsRemote() => OnMainThread("GetAllAliveAssets", GetAllAliveAssets);
    [KXRPC] public static string GetAliveInnerAssetsRemote() => OnMainThread("GetAliveInnerAssets", static () => AllAliveLoadedAssets);
    [KXRPC] public static string GetAliveRawAssetsRemote() => OnMainThread("GetAliveRawAssets", static () => AllAliveCreatedAssets);
    [KXRPC] public static string GetAlivePrefabsRemote() => OnMainThread("GetAlivePrefabs", static () => AllAlivePrefabs);
    [KXRPC] public static string DumpABMStructRemote() => OnMainThread("DumpABMStructRemote", DumpABMStruct);
    [KXRPCLong] public static string DumpUsageInfoRemote() => OnMainThread("DumpUsageInfo", DumpUsageInfo);
    [KXRPCLong] public static Task<string> DumpAsyncLoading() => MT.PostAsync(ResourceLoaderStatus.DumpAsyncLoading);
    [KXRPCLong] public static Task<string> DumpAsyncLoaded() => MT.PostAsync(ResourceLoaderStatus.DumpAsyncLoaded);

    private static string OnMainThread(string name, Func<string> what) => MainThreadAsyncRunner.Do(name, 3_600_000, assetLogger, what);
}
