namespace KXFrameWork.Rpc.Inner;

/// <summary>One of a client's queues: who is on it, who waits for it, and the numbers of its calls.</summary>
internal sealed class CallQueue(int id)
{
    private readonly SemaphoreSlim group = new(1, 1);
    private readonly SemaphoreSlim call = new(1, 1);
    private int seq, waiting, max;

    /// <summary>The call that is on the queue. Changed under the client's lock.</summary>
    public CallInfo? Running { get; private set; }

    public int Waiting => Volatile.Read(ref waiting);
    public int Max => Volatile.Read(ref max);

    private bool Open => id == CallDetail.Queue_Flying || KXRpcFacade.DisableQueueFeature;

    public int NextSeq() => Interlocked.Increment(ref seq);

    public Task<IDisposable> LockForGroup() => Open ? KXRpcFacade.AlwaysReady : Lock(group);
    public Task<IDisposable> LockForCall() => Open ? KXRpcFacade.AlwaysReady : Lock(call);

    public IDisposable Count()
    {
        var now = Interlocked.Increment(ref waiting);
        if (now > max)
            max = now;
        return DisposeHelper.Create(this, static queue => Interlocked.Decrement(ref queue.waiting));
    }

    /// <summary>Puts a call on the queue.</summary>
    public void Take(CallInfo ci)
    {
        if (Open)
            return;
        if (Running is { } running)
            throw Busy(running, ci.Method);
        Running = ci;
    }

    public void Free(CallInfo ci)
    {
        if (Running == ci)
            Running = null;
    }

    public static AppCodeBugException Busy(CallInfo running, string? method) => new(
        $"当前队列#{running.QueueId}正忙[{running.Method}], 新调用{method}. 请调整逻辑或者使用KXSQueue标签标记。");

    private static async Task<IDisposable> Lock(SemaphoreSlim one)
    {
        await one.WaitAsync().ConfigureAwait(false);
        return new Hold(one);
    }

    private sealed class Hold(SemaphoreSlim one) : IDisposable
    {
        private SemaphoreSlim? held = one;

        public void Dispose() => Interlocked.Exchange(ref held, null)?.Release();
    }
}
