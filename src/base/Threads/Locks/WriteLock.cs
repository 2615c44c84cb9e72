namespace MLib;

/// <summary>As <see cref="WriteGuard"/>, for fields and lambdas that can't hold a value.</summary>
public sealed class WriteLock : IDisposable
{
    private readonly WriteGuard guard;

    private WriteLock(ReaderWriterLockSlim rwLS) => guard = new(rwLS);

    public static WriteLock Get(ReaderWriterLockSlim rwLS) => new(rwLS);

    public void Dispose() => guard.Dispose();
}
