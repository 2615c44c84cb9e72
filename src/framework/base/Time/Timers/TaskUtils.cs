namespace MLib;

/// <summary>
/// Delays by the process's tick of 1 ms, see <see cref="GTimer"/>; without one they throw. What awaits a delay goes on in
/// the thread pool or where its own context sends it, never on the tick's thread.
/// </summary>
public static partial class TaskUtils
{
    public static readonly Task<bool> Completed = TypeConstantsG.TrueTask;
    public static readonly Task<bool> CompletedFalse = TypeConstantsG.FalseTask;
    public static readonly Task<object?> CompletedNull = TypeConstantsG.EmptyTask;

    private static readonly TaskUtilsG6 shortDelays = new();
    private static readonly TaskUtilsSorted longDelays = new();

    /// <summary>Starts the tick, if nobody has yet.</summary>
    public static void InitIf() => GTimer.Instance.InitIf(static () =>
    {
        longDelays.Tick();
        shortDelays.Tick();
    });

    /// <summary>Delays up to 60 ms are exact to the tick; longer ones are the platform's.</summary>
    public static Task Delay(int millisecondsDelay)
    {
        InitIf();
        return shortDelays.Delay(millisecondsDelay);
    }

    /// <summary>Waits until the low 32 bits of <see cref="SharedG.LClock"/> have come to a value.</summary>
    public static Task DelayUntil(uint time)
    {
        InitIf();
        var now = unchecked((uint)SharedG.LClock);
        return shortDelays.Delay(now < time ? time - now : 0);
    }

    /// <summary>Ends the tick for good. Delays that are pending stay so.</summary>
    public static void Dispose() => GTimer.Instance.Dispose();
}
