namespace MLib;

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
