namespace MLib;

/// <summary>Holds an object's monitor until the end of a <c>using</c> block.</summary>
public readonly struct DisposableLock : IDisposable
{
    private readonly object obj;
    private readonly bool lockWasTaken;

    public DisposableLock(object obj)
    {
        this.obj = obj;
        Monitor.Enter(obj, ref lockWasTaken);
    }

    public void Dispose()
    {
        if (lockWasTaken)
            Monitor.Exit(obj);
    }
}
