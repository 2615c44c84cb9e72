namespace MLib;

/// <summary>As <see cref="ReadGuard"/>, for fields and lambdas that can't hold a value.</summary>
public sealed class ReadLock : IDisposable
{
    private readonly ReadGuard guard;

    private ReadLock(ReaderWriterLockSlim rwLS) => guard = new(rwLS);

    public static ReadLock Get(ReaderWriterLockSlim rwLS) => new(rwLS);

    public void Dispose() => guard.Dispose();
}
