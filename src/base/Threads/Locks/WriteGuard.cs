namespace MLib;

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
