namespace MLib;

/// <summary>
/// A signal that code awaits. It wakes everybody who waits; given while nobody does, it stays for the next one. Signals
/// don't add up.
/// </summary>
public sealed class AsyncAutoResetEvent(bool s)
{
    private readonly Lock lockObj = new();
    private TaskCompletionSource<bool>? waiting;
    private volatile bool signaled = s;

    public Task<bool> WaitAsync()
    {
        lock (lockObj)
        {
            if (!signaled)
                return (waiting ??= new()).Task;
            signaled = false;
            return TypeConstantsG.TrueTask;
        }
    }

    /// <param name="forceContinueAsync">Wakes on the thread pool; else what waited may go on inside this call.</param>
    public void Set(bool forceContinueAsync)
    {
        // Whoever takes a signal that is there already sees what its giver did before this line.
        Interlocked.MemoryBarrier();
        if (signaled)
            return;
        TaskCompletionSource<bool>? woken;
        lock (lockObj)
        {
            (woken, waiting) = (waiting, null);
            signaled |= woken is null;
        }
        if (woken is null)
            return;
        if (forceContinueAsync)
            ThreadPool.UnsafeQueueUserWorkItem(static one => one.SetResult(true), woken, preferLocal: false);
        else
            woken.SetResult(true);
    }
}
