using System.Collections;

namespace KXFrameWork.Common;

/// <summary>
/// What long work asks that is spread over frames: may it go on in this one? Also calls after a while, components that stay, and the
/// end of the program.
/// </summary>
public static class KXUtilsEx
{
    private static volatile int currentFrame = -1;
    private static long frameStart;
    private static int sceneObjects = 1;

    /// <summary>Seconds that a frame may take, as far as this work is concerned.</summary>
    public static float TargetMaxFrameDuration { get; } = GetTargetMaxFrameDuration();

    /// <summary>The frame in which <see cref="TriggerNewFrame"/> was last called, for any thread.</summary>
    public static int CurrentFrameCount => currentFrame;

    public static float ElaspsedThisFrame => TriggerNewFrame();

    /// <summary>What was drawn last, within the limits of a sensible guess for this frame.</summary>
    public static float LastRenderCostModified => Math.Clamp(KXFrameCostBoard.LastRenderCost, 0.005f, 0.02f);

    /// <summary>The frame has no time left but for being drawn.</summary>
    public static bool IsOverOneFrame => TargetMaxFrameDuration < TriggerNewFrame() + LastRenderCostModified;

    /// <summary>Seconds spent in this frame since the first call in it, which gives 0.</summary>
    public static float TriggerNewFrame()
    {
        var time = World.Current.Time;
        var frame = time.Frame;
        KXLogManagerALogImplConfig.FrameCountFailBack = frame;
        if (frame == currentFrame)
            return (float)time.Clock.GetElapsedTime(frameStart).TotalSeconds;
        currentFrame = frame;
        frameStart = time.Clock.GetTimestamp();
        return 0;
    }

    public static float GetTargetMaxFrameDuration() => FrameDuration(KXEngineEnv.TargetFrameRate);

    internal static float FrameDuration(int frameRate) => frameRate < 1 ? 0.03f : Math.Clamp(1f / frameRate, 0.03f, 0.06f);

    public static KXLogLevel ToKX(this LineKind kind) => kind switch
    {
        LineKind.Error => KXLogLevel.Error,
        LineKind.Assert or LineKind.Warning => KXLogLevel.Warn,
        LineKind.Info => KXLogLevel.Info,
        _ => KXLogLevel.Fatal,
    };

    /// <inheritdoc cref="CallWithDelay(Engine.Component, Action, float, bool)"/>
    public static void CallWithDelay(Action? callback, float time, bool realTime) =>
        CallWithDelay(KXActionMB.Instance, callback, time, realTime);

    /// <summary>Calls back after so many seconds of game time or of real time, in the next frame at the earliest; never once the behaviour is gone.</summary>
    public static void CallWithDelay(Engine.Component behaviour, Action? callback, float time, bool realTime)
    {
        if (callback is not null)
            behaviour.StartRoutine(After(time, realTime, static call => call(), callback));
    }

    public static void CallWithDelayEx<T>(Engine.Component behaviour, Action<T> callback, T state, float time) =>
        behaviour.StartRoutine(After(time, false, callback, state));

    private static IEnumerator After<T>(float time, bool realTime, Action<T> callback, T state)
    {
        yield return time <= 0 ? null : realTime ? Wait.Unscaled(time) : Wait.For(time);
        callback(state);
    }

    /// <summary>Ends the program after this frame.</summary>
    /// <param name="instantShutDownXmlLog">Closes the log files now; what is logged later goes to the console.</param>
    public static void ExitApp(bool instantShutDownXmlLog = false)
    {
        if (AliLogHelper.AliCloudLogTargetEverRunned)
            KXUtils.Log("阿里云日志启动过 Write[{0}]", AliLogHelper.PostCount);
        else
            KXUtils.Log("阿里云日志没有启动过。");
        if (KXUtilsExConfig.LogThreadCountWhenAppExit)
            KXUtils.Log("退出前 {0}", RunningThreads());
        if (KXEngineEnv.IsEditor)
        {
            Solo<IExitAppInEditor>.One?.Exit();
            return;
        }
        if (instantShutDownXmlLog && Solo<IXmlLogConfigFileHelper>.One is { } logs)
        {
            KXLogManagerALogImplConfig.UseFailBackLogManager = true;
            logs.ForceShutDown();
            Mini.Info($"★★★★★日志已关闭 {RunningThreads()}");
        }
        World.Current.App.Quit();
    }

    private static string RunningThreads() =>
        $"日志线程[{AsyncTargetWrapperConfig.TimerCount}/{AsyncTargetWrapperConfig.TimerRunningCount}] 运行中{KXThreadCounter.DumpRunningThread("[", ", ", "[]")}";

    /// <summary>A new component on an object of its own, which outlives the scenes.</summary>
    public static T CreateAlwayMB<T>() where T : Engine.Component, new() =>
        CreateAlwayMB<T>($"{typeof(T)}#{Interlocked.Increment(ref sceneObjects)}");

    /// <inheritdoc cref="CreateAlwayMB{T}()"/>
    public static T CreateAlwayMB<T>(string name) where T : Engine.Component, new()
    {
        var home = new SceneObject(name);
        World.Current.Scenes.Keep(home);
        return home.Add<T>();
    }

    /// <summary>The bundles that are open.</summary>
    public static string DumpAllLoadedABs(IKXLogger? logger)
    {
        var open = World.Current.Assets.Open;
        var text = $"当前AB包{open.Count}个: {string.Join(",", open.Select(bundle => bundle.Name))}";
        logger?.Info(text);
        return text;
    }
}

public static class KXUtilsExConfig
{
    /// <summary>Tells at the end which threads still run.</summary>
    public static bool LogThreadCountWhenAppExit { get; set; }
}
