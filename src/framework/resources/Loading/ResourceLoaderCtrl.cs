using System.Diagnostics;

namespace Corvane.ResourceManager;

/// <summary>Restarts the loader, for instance when other mods are chosen.</summary>
public static class ResourceLoaderCtrl
{
    private static readonly IKXLogger restartLogger = KXLogManager.GetLogger("RLCtrl");

    /// <inheritdoc cref="ResourceLoader.Reset"/>
    public static void SafeRestartResourceLoader(
        string reason, bool keepABM, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null)
    {
        if (ResourceLoaderStatus.RunCount == 0)
            ResourceLoader.WarmUp(reason);
        else
            ResourceLoader.Reset(reason, keepABM, OnAssetsChanged);
    }

    /// <summary>Everything that is loaded is gone, also what is on the screen.</summary>
    public static void FullyRestartResourceLoader_DevOnly(string reason)
    {
        restartLogger.Warn("►►► 开始完整复位ResourceLoader, 原因 [{0}]", reason);
        SafeRestartResourceLoader(reason, keepABM: false);
        restartLogger.Warn("◄◄◄ 结束完整复位ResourceLoader, 原因 [{0}]", reason);
    }

    /// <inheritdoc cref="FullyRestartResourceLoader_DevOnly"/>
    public static void FullyShutDown_DevOnly(string reason)
    {
        if (ResourceLoaderStatus.Started)
            ResourceLoader.ShutDown(reason, keepABM: false);
    }

    /// <param name="OnAssetsChanged">Gets the loaded assets that come from somewhere else now, with their old and new source.</param>
    public static void HalfRestartResourceLoader(string reason, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null)
    {
        var clock = Stopwatch.StartNew();
        restartLogger.Info("►►► 开始半复位ResourceLoader, 原因 [{0}]", reason);
        SafeRestartResourceLoader(reason, true, OnAssetsChanged);
        ModTables.Refresh();
        restartLogger.Info("◄◄◄ 结束半复位ResourceLoader, 原因 [{0}] 耗时 {1}", reason, clock.Elapsed.FormatTimeSpanShort());
    }
}

/// <summary>What the loader is doing.</summary>
public static class ResourceLoaderStatus
{
    /// <summary>Who started it last.</summary>
    public static string? BootStackTrace { get; internal set; }
    public static bool Started { get; internal set; }

    /// <summary>How often it was started.</summary>
    public static int RunCount { get; internal set; }

    /// <summary>Loads since it was started.</summary>
    public static int LoadCount { get; internal set; }
    public static bool ShuttingDown { get; internal set; }

    /// <summary>How far all loads together are that are on their way, 0 to 1.</summary>
    public static float AsyncLoadPercent => ProgressHolder.Percent;

    public static bool IsCold() => !Started;

    public static string GetStatus() => "ResourceLoader{0}启动, 运行次数[{1}], [{2}], Mods[{3}]".f(
        Started ? "已经" : "尚未", RunCount, ResourceLoaderConfig.LoadFromABAlways ? "从AB包加载" : "从文件加载",
        ModFacade4App.IncludedMods is { } mods ? string.Join(", ", mods) : "所有");

    public static string DumpAsyncLoading() => ProgressHolder.DumpLoading();
    public static string DumpAsyncLoaded() => ProgressHolder.DumpLoaded();
}
