namespace KXFrameWork.Common;

/// <summary>
/// Runs work items that take turns: only one runs at a time, and while it awaits something, others go on.
/// </summary>
public sealed class KXTaskQueueV2
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TaskQueue");

    private readonly TaskScheduler scheduler = new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler;
    private int alive;

    /// <returns>Whether nothing else was there.</returns>
    public bool Enqueue(IKXExecuable<Task> pair)
    {
        var count = Interlocked.Increment(ref alive);
        Run(pair).NoOp();
        return count == 1;
    }

    public bool Enqueue<T>(T obj, Func<T, Task> action) => Enqueue(KXExecuable.Create(obj, action));

    public bool Enqueue<T1, T2>(T1 arg1, T2 arg2, Func<T1, T2, Task> action) =>
        Enqueue(KXExecuable.Create(arg1, arg2, action));

    public bool Enqueue<T1, T2, T3>(T1 arg1, T2 arg2, T3 arg3, Func<T1, T2, T3, Task> action) =>
        Enqueue(KXExecuable.Create(arg1, arg2, arg3, action));

    private async Task Run(IKXExecuable<Task> item)
    {
        await KXTaskManager.RunToEnd(item, scheduler, logger).ConfigureAwait(false);
        Interlocked.Decrement(ref alive);
    }
}
