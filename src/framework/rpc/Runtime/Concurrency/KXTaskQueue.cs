namespace KXFrameWork.Common;

/// <summary>
/// Runs work items one after the other, each to the end of its task. One that fails is logged and the next one's turn comes.
/// </summary>
public sealed class KXTaskQueue
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TaskQueue");

    // The first is the one that runs.
    private readonly Queue<IKXExecuable<Task>> items = [];

    /// <returns>Whether it starts at once, as nothing was there.</returns>
    public bool Enqueue(IKXExecuable<Task> pair)
    {
        lock (items)
        {
            items.Enqueue(pair);
            if (items.Count > 1)
                return false;
        }
        RunAll(pair).NoOp();
        return true;
    }

    public bool Enqueue<T>(T obj, Func<T, Task> action) => Enqueue(KXExecuable.Create(obj, action));

    public bool Enqueue<T1, T2>(T1 arg1, T2 arg2, Func<T1, T2, Task> action) =>
        Enqueue(KXExecuable.Create(arg1, arg2, action));

    public bool Enqueue<T1, T2, T3>(T1 arg1, T2 arg2, T3 arg3, Func<T1, T2, T3, Task> action) =>
        Enqueue(KXExecuable.Create(arg1, arg2, arg3, action));

    private async Task RunAll(IKXExecuable<Task>? item)
    {
        while (item is not null)
        {
            await KXTaskManager.RunToEnd(item, TaskScheduler.Default, logger).ConfigureAwait(false);
            lock (items)
            {
                items.Dequeue();
                items.TryPeek(out item);
            }
        }
    }
}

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
