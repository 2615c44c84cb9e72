using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>How the log agent works, and what it has done so far.</summary>
public static class PelixIceConfig
{
    internal static int invoked, total, posted, errors, fetched;

    /// <summary>Whoever watched last only fetches lines.</summary>
    internal static string PassiveModeFile { get; } = PlatformAware.InTemp("_PelixPassiveMode");

    /// <summary>Brings <see cref="KXAppComplexInfoHolder.Info"/> up to date, on the main thread.</summary>
    public static Action? KXAppComplexInfoUpdater { get; set; }

    /// <summary>Keeps the watcher's address for the next start; null forgets it.</summary>
    public static string? SaveFile { get; set; }

    /// <summary>Keeps lines while nobody watches, for one who comes later.</summary>
    public static bool CacheLogEvenNoHost { get; set; } = KXRuntimeOptions.Has("Pellix_CacheLogEvenNoHost", false) || PassiveModeFile.ExistsAsFile();

    public static bool DisablePing { get; set; }
    public static bool EnabledInEditor { get; set; }
    public static bool DebugToolHttps { get; set; }

    public static int Invoked => invoked;
    public static int TotalLogCount => total;
    public static int PostedLogCount => posted;
    public static int PostedErrorCount => errors;
    public static int FetchedLogCount => fetched;

    public static string Status =>
        PellixStatus.Cold ? "Cold"
        : Pellix.ShutDown ? "X"
        : $"{invoked}调/{total}总/{posted}传/{errors}错/{fetched}取/{Pellix.CachedLogCount}缓";
}
