namespace MLib;

/// <summary>For a few instructions at a time. It has no owner: it can't be entered twice, and any thread may release it.</summary>
public sealed class SimpleSpinLock
{
    private int busy;

    public SimpleSpinLock() => ReleaseHelper = DisposeHelper.Create(Release);

    /// <summary>Releases the lock when disposed.</summary>
    public DisposeHelper ReleaseHelper { get; }

    public bool TryLock() => Interlocked.CompareExchange(ref busy, 1, 0) == 0;
    public void Release() => Volatile.Write(ref busy, 0);

    /// <summary>Spins until the lock is free and holds it until the end of a <c>using</c> block.</summary>
    public DisposeHelper SpinLock()
    {
        var wait = new SpinWait();
        while (!TryLock())
            wait.SpinOnce();
        return ReleaseHelper;
    }
}
