namespace KXFrameWork.Component;

/// <summary>Moves the code that awaits to another thread.</summary>
public static class KXThreadSwitcher
{
    private static readonly Func<KXAwaiter> toPool = static () =>
    {
        var pool = new KXSwitchToTaskPoolAwaitable.Awaiter();
        return new(pool.OnCompleted, pool.UnsafeOnCompleted, static () => false, pool.GetResult);
    };

    /// <summary>To the main thread; to the pool in programs that have no dispatcher.</summary>
    public static KXAwaitable SwitchToMainOrPool(CancellationToken cancellationToken = default) =>
        Solo<IMainThreadDispatcher>.One?.SwitchToMainThread(cancellationToken) ?? SwitchToThreadPool();

    public static KXAwaitable SwitchToThreadPool() => new(toPool);
}
