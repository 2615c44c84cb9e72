namespace Corvane.ResourceManager;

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
