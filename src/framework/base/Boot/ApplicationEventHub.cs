namespace KXFrameWork.Common;

/// <summary>
/// Announces the program's life. Handlers run in the order they came, on the thread that announces; an exception of one
/// stops the rest and reaches the announcer. Anyone may subscribe, from any thread.
/// </summary>
public static partial class ApplicationEventHub
{
    /// <summary>The program is ending; set before the first <see cref="OnExit"/> handler runs.</summary>
    public static bool IsQuiting { get; set; }

    public static event Action? OnExitEditMode;
    public static event Action? OnStartPlay;

    /// <summary>The boot steps have run, successfully or not.</summary>
    public static event Action? BeforeBootCompleted;
    public static event Action? OnBooted;

    /// <summary>Everything that play needs is there.</summary>
    public static event Action? OnPlayModeBooted;

    public static event Action? OnPaused;

    /// <summary>After <see cref="OnPaused"/> or <see cref="onResumed"/>: true when paused.</summary>
    public static event Action<bool>? OnPausedEx;

    /// <summary>With the seconds spent in the background.</summary>
    public static event Action<float>? onResumed;

    /// <summary>With the name of the new scene.</summary>
    public static event Action<string>? OnSceneChanged;

    /// <summary>True the first time.</summary>
    public static event Action<bool>? OnMainSceneLoaded;

    public static event Action<object?>? BeforeWebServerStart;
    public static event Action<object?>? AfterWebServerStart;
    public static event Action? AfterPBGrpcServerStart;

    // These let their handlers go once they were raised.

    public static event Action<bool>? OnEngineLoaded;
    public static event Action<bool>? OnEngineLoadedB;
    public static event Action? OnMainSceneLoadedFirstTime;
    public static event Action? OnLuaEnvReady;
    public static event Action? OnExit;

    public static int ExitEditModeSeq { get; set; }
    public static int PlaySeq { get; set; }
    public static int PlayModeBootedSeq { get; set; }
    public static int BootedSeq { get; set; }
    public static int BeforeBootCompletedSeq { get; set; }
    public static bool PBGrpcServerStarted { get; set; }
    public static bool WebServerStarted { get; set; }
}
