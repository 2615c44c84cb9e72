using System.Runtime.CompilerServices;

namespace KXFrameWork.Common;

/// <summary>
/// Announces the program's life. Handlers run in the order they came, on the thread that announces; an exception of one
/// stops the rest and reaches the announcer. Anyone may subscribe, from any thread.
/// </summary>
public static class ApplicationEventHub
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

    public static void InvokeBeforeBootCompleted() =>
        BeforeBootCompletedSeq = Traced(BeforeBootCompleted, BeforeBootCompletedSeq);

    public static void InvokeWhenBooted() => BootedSeq = Traced(OnBooted, BootedSeq);
    public static void InvokeWhenPlayModeBooted() => PlayModeBootedSeq = Traced(OnPlayModeBooted, PlayModeBootedSeq);

    public static void InvokeWhenExitEditMode()
    {
        KXBasic.Touch();
        IsQuiting = false;
        ExitEditModeSeq = Traced(OnExitEditMode, ExitEditModeSeq);
    }

    public static void InvokeWhenStartPlay()
    {
        IsQuiting = false;
        PlaySeq = Traced(OnStartPlay, PlaySeq);
    }

    public static void InvokeWhenEngineLoaded(bool firstTime)
    {
        OnEngineLoaded?.Invoke(firstTime);
        OnEngineLoaded = null;
    }

    public static void InvokeWhenEngineLoadedB(bool firstTime)
    {
        OnEngineLoadedB?.Invoke(firstTime);
        OnEngineLoadedB = null;
    }

    public static void InvokeWhenLuaEnvReady()
    {
        OnLuaEnvReady?.Invoke();
        OnLuaEnvReady = null;
    }

    public static void InvokeWhenMainSceneLoaded(bool first)
    {
        OnMainSceneLoaded?.Invoke(first);
        if (!first)
            return;
        OnMainSceneLoadedFirstTime?.Invoke();
        OnMainSceneLoadedFirstTime = null;
    }

    public static void InvokeWhenAppExit()
    {
        IsQuiting = true;
        OnExit?.Invoke();
        OnExit = null;
    }

    public static void InvokeWhenSceneChanged(string name) => OnSceneChanged?.Invoke(name);
    public static void InvokeWhenAppSwitchedToBK() => OnPaused?.Invoke();
    public static void InvokeWhenAppSwitchedToBK(bool paused) => OnPausedEx?.Invoke(paused);
    public static void InvokeWhenAppSwitchedToFG(float sleepS) => onResumed?.Invoke(sleepS);
    public static void InvokeBeforeWebServerStart(object? state) => BeforeWebServerStart?.Invoke(state);

    public static void InvokeAfterWebServerStart(object? state)
    {
        WebServerStarted = true;
        AfterWebServerStart?.Invoke(state);
    }

    public static void InvokeAfterPBGrpcServerStart()
    {
        PBGrpcServerStarted = true;
        AfterPBGrpcServerStart?.Invoke();
    }

    private static int Traced(Action? handlers, int seq, [CallerMemberName] string raiser = "")
    {
        AdvBootLogger.Trace("▶▶ {0} #{1}", raiser, seq);
        handlers?.Invoke();
        AdvBootLogger.Trace("◀◀ {0} #{1}", raiser, seq);
        return seq + 1;
    }
}

/// <summary>Whether the game runs, rather than an authoring tool or a console program.</summary>
public static class PlayStatusHelper
{
    public static bool Playing => !NotPlaying;
    public static bool NotPlaying => PlatformAware.RunInMSConsole || NotPlayingInEngineContext();
    public static bool NotPlayingInEngineContext() => Solo<IKnowPlayStatusInEditor>.One is { Playing: false };
}

/// <summary>Runs something at every start of play, the one that may be under way included.</summary>
public static class OnPlayInvoker
{
    public static void DoIfPlayAndRegister(Action action)
    {
        if (PlayStatusHelper.Playing)
            action();
        ApplicationEventHub.OnStartPlay += action;
    }

    public static void DoNowAndRegister(Action action)
    {
        action();
        ApplicationEventHub.OnStartPlay += action;
    }
}
