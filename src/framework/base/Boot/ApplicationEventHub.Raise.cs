using System.Runtime.CompilerServices;

namespace KXFrameWork.Common;

public static partial class ApplicationEventHub
{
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
