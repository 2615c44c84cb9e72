namespace KXFrameWork.Common;

/// <summary>Finds out how many threads are in a section at the same time: <c>using (detector.NewExec)</c>.</summary>
public class ParallelLevelDetector
{
    private int currentParallel;
    private int maxParallel;

    /// <summary>The most there have been.</summary>
    public int MaxParallel
    {
        get => Volatile.Read(ref maxParallel);
        set => Volatile.Write(ref maxParallel, value);
    }

    public CounterInner NewExec
    {
        get
        {
            Mini.InterlockedMax(ref maxParallel, Interlocked.Increment(ref currentParallel));
            return new(this);
        }
    }

    public readonly struct CounterInner(ParallelLevelDetector pl) : IDisposable
    {
        public void Dispose() => Interlocked.Decrement(ref pl.currentParallel);
    }
}
