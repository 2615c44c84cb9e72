namespace MLib;

/// <summary>Counts exactly from any thread; sizes and <see cref="DefaultKXCounter.Reset"/> stay plain.</summary>
public sealed class ThreadSafeKXCounter : DefaultKXCounter
{
    public override void Inc()
    {
        Interlocked.Increment(ref touched);
        Mini.InterlockedMax(ref maxCount, Interlocked.Increment(ref count));
    }

    public override void Dec() => Interlocked.Decrement(ref count);

    /// <summary>The largest size stays, unlike that of the plain counter.</summary>
    public override void ResetMaxAndTouched()
    {
        Interlocked.Exchange(ref maxCount, count);
        Interlocked.Exchange(ref touched, count);
    }
}
