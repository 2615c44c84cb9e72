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

/// <summary>Reads under a lock until the end of a <c>using</c> block.</summary>
public readonly struct ReadGuard : IDisposable
{
    private readonly ReaderWriterLockSlim readerWriterLock;

    public ReadGuard(ReaderWriterLockSlim readerWriterLock)
    {
        readerWriterLock.EnterReadLock();
        this.readerWriterLock = readerWriterLock;
    }

    public void Dispose() => readerWriterLock.ExitReadLock();
}

/// <summary>Reads beside other readers, and may take a <see cref="WriteGuard"/> within.</summary>
public readonly struct UpgradeableGuard : IDisposable
{
    private readonly ReaderWriterLockSlim readerWriterLock;

    public UpgradeableGuard(ReaderWriterLockSlim readerWriterLock)
    {
        readerWriterLock.EnterUpgradeableReadLock();
        this.readerWriterLock = readerWriterLock;
    }

    public void Dispose() => readerWriterLock.ExitUpgradeableReadLock();
}

/// <summary>Writes under a lock until the end of a <c>using</c> block.</summary>
public readonly struct WriteGuard : IDisposable
{
    private readonly ReaderWriterLockSlim readerWriterLock;

    public WriteGuard(ReaderWriterLockSlim readerWriterLock)
    {
        readerWriterLock.EnterWriteLock();
        this.readerWriterLock = readerWriterLock;
    }

    public void Dispose() => readerWriterLock.ExitWriteLock();
}

/// <summary>As <see cref="ReadGuard"/>, for fields and lambdas that can't hold a value.</summary>
public sealed class ReadLock : IDisposable
{
    private readonly ReadGuard guard;

    private ReadLock(ReaderWriterLockSlim rwLS) => guard = new(rwLS);

    public static ReadLock Get(ReaderWriterLockSlim rwLS) => new(rwLS);

    public void Dispose() => guard.Dispose();
}

/// <summary>As <see cref="WriteGuard"/>, for fields and lambdas that can't hold a value.</summary>
public sealed class WriteLock : IDisposable
{
    private readonly WriteGuard guard;

    private WriteLock(ReaderWriterLockSlim rwLS) => guard = new(rwLS);

    public static WriteLock Get(ReaderWriterLockSlim rwLS) => new(rwLS);

    public void Dispose() => guard.Dispose();
}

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
