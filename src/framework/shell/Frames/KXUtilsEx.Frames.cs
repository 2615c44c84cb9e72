namespace KXFrameWork.Common;

/// <summary>What long work asks that is spread over frames: may it go on in this one?</summary>
public static partial class KXUtilsEx
{
    private static volatile int currentFrame = -1;
    private static long frameStart;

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
}
