namespace MLib;

/// <summary>A stopwatch that counts frames as well. Keep it in a variable: it notes the frame at which it stops.</summary>
public struct ExeTimeU : IDisposable
{
    private readonly ExeTimerS timer;
    private readonly bool active;
    private int? endFrame;

    private ExeTimeU(int frame)
    {
        (StartFrame, active) = (frame, true);
        timer = ExeTimerS.Get();
    }

    public static ExeTimeU New => new(CurrentFrame);

    public void Stop()
    {
        if (!active)
            return;
        timer.Stop();
        endFrame = CurrentFrame;
    }

    public void Dispose() => Stop();

    public int StartFrame { get; }
    public readonly int FrameCost => active ? (endFrame ?? CurrentFrame) - StartFrame : 0;

    public readonly TimeSpan Elapsed => timer.Elapsed;
    public readonly double Seconds => timer.Seconds;
    public readonly int MS => timer.MS;
    public readonly string SecondsStr => timer.SecondsStr;

    public readonly string ElapsedStr => active ? "{0:00}帧 {1}".f(FrameCost, ElapsedFixed) : "NA";

    /// <summary>With the frame at which it began.</summary>
    public readonly string ElapsedStrB => active ? "{0:0000}+{1:00}帧 {2}".f(StartFrame, FrameCost, ElapsedFixed) : "NA";

    public override readonly string ToString() => ElapsedStr;

    private static int CurrentFrame =>
        MLibMin.MLibBasicSupport.FrameCount is >= 0 and var frame ? frame : KXLogManagerALogImplConfig.FrameCountFailBack ?? 0;

    private readonly string ElapsedFixed => Elapsed.FormatTimeSpanFixed(true);
}
