using System.Diagnostics;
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
}
