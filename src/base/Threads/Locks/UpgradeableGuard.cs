namespace MLib;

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
