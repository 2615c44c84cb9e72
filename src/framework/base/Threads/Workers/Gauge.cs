namespace KXFrameWork.Common;

/// <summary>A number that goes up and down, with its peak.</summary>
public sealed class Gauge
{
    private int now;
    private int peak;

    public int Now => Volatile.Read(ref now);
    public int Peak => Volatile.Read(ref peak);

    public void Up() => Mini.InterlockedMax(ref peak, Interlocked.Increment(ref now));
    public void Down() => Interlocked.Decrement(ref now);

    public int Set(int value)
    {
        Volatile.Write(ref now, value);
        Mini.InterlockedMax(ref peak, value);
        return value;
    }

    /// <summary>The next peak starts from where it stands.</summary>
    public void ResetPeak() => Volatile.Write(ref peak, Now);
}
