namespace KXFrameWork.Common;

/// <summary>
/// Starts work items: functions that begin something and return its task. <see cref="KXTaskCounter"/> tells what they do.
/// </summary>
public static class KXTaskManager
{
    /// <returns>Ends when the item has started, with the item's own task.</returns>
    public static Task<Task> Start(IKXExecuable<Task> exe) => Start(exe, TaskScheduler.Default);

    public static Task<Task> Start(IKXExecuable<Task> exe, TaskScheduler scheduler)
    {
        KXTaskCounter.Queued();
        var queued = SharedG.TS;
        return Task.Factory.StartNew(() => Run(exe, queued), CancellationToken.None, TaskCreationOptions.None, scheduler);
    }

    public static Task<Task> Start<T>(T obj, Func<T, Task> func) => Start(KXExecuable.Create(obj, func));

    public static Task<Task> Start<T1, T2>(T1 arg1, T2 arg2, Func<T1, T2, Task> func) =>
        Start(KXExecuable.Create(arg1, arg2, func));

    public static Task<Task> Start<T1, T2, T3>(T1 arg1, T2 arg2, T3 arg3, Func<T1, T2, T3, Task> func) =>
        Start(KXExecuable.Create(arg1, arg2, arg3, func));

    /// <summary>A work item awaits what isn't its own work through this, and counts as pausing meanwhile.</summary>
    public static Task MarkExternal(Task task)
    {
        KXTaskCounter.Paused();
        OnEnd(task, KXTaskCounter.Resumed);
        return task;
    }

    /// <inheritdoc cref="MarkExternal(Task)"/>
    public static Task<T> MarkExternal<T>(Task<T> task)
    {
        MarkExternal((Task)task);
        return task;
    }

    /// <summary>Ends successfully with the item's own task, whatever comes of it. A failure is logged.</summary>
    internal static async Task RunToEnd(IKXExecuable<Task> exe, TaskScheduler scheduler, IKXLogger logger)
    {
        try
        {
            var work = await Start(exe, scheduler).ConfigureAwait(false);
            await work.ConfigureAwait(false);
        }
        catch (OperationCanceledException) { }
        catch (Exception e)
        {
            logger.Fatal(e, "编程错误，Task异常");
        }
    }

    private static Task Run(IKXExecuable<Task> exe, long queued)
    {
        KXThreadCounter.GetWorkingThreadCountMay();
        KXTaskCounter.Started(SharedG.TS - queued);
        try
        {
            var work = exe.Exec();
            OnEnd(work, KXTaskCounter.Ended);
            return work;
        }
        catch
        {
            KXTaskCounter.Ended();
            throw;
        }
    }

    private static void OnEnd(Task task, Action action) => task.ContinueWith(
        _ => action(), CancellationToken.None, TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
}
