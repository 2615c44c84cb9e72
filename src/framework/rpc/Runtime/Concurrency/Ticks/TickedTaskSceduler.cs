/*
 * Runs registered tasks and posted actions in rounds on one ticking thread. Register and Post only
 * put entries into queues that other threads may fill; OnTick then admits new tasks to the table,
 * runs those that are due and finally drains the actions. The table and its count are touched only
 * within a round, so they need no lock, and FillSum posts its reading of them as an action for the
 * same reason.
 */
namespace KXFrameWork.Common;

/// <summary>
/// Keeps the tasks in a table of fixed size. Whoever derives from this owns the thread and calls <see cref="OnTick"/> on it.
/// </summary>
public abstract class TickedTaskSceduler : ITickedTaskScheduler
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TickedTaskSceduler");

    private readonly CircularMsgQueue<ITickedTask> registerQueue;
    private readonly CircularMsgQueue<(object? State, Action<object?> Action)> actionQueue;

    // The first so many are alive.
    private readonly (ITickedTask Task, TokenInTickedTask Token)[] tasks;
    private int processorCount;
    private int maxProcessCount;

    protected TickedTaskSceduler(string name, int maxProcessor, int maxAction)
    {
        Name = name;
        registerQueue = new(maxProcessor, singleThreaded: false, $"TickedTaskSceduler#{name}:Register");
        actionQueue = new(maxAction, singleThreaded: false, $"TickedTaskSceduler#{name}:Action");
        tasks = new (ITickedTask, TokenInTickedTask)[maxProcessor];
        ApplicationEventHub.OnExit += Dispose;
    }

    public string Name { get; }

    /// <summary>Matches no thread while the ticking one isn't known.</summary>
    public virtual int ThreadId => int.MaxValue;

    public abstract void TryTrigger(long ticksNow);
    public abstract void Dispose();

    public bool Register(ITickedTask processor)
    {
        Mini.ThrowNullIf(processor, "应用程序编写错误 Register(ITickedTask)参数为空");
        if (registerQueue.Enqueue(processor))
            return true;
        logger.FatalByInterval(60, "TickedTaskSceduler[{0}]注册队列满了", Name);
        return false;
    }

    public bool Post(object? state, Action<object?> action)
    {
        Mini.ThrowNullIf(action, "应用程序编写错误 Post()参数为空");
        return actionQueue.Enqueue((state, action));
    }

    public Task FillSum(TickedTaskSchedulerStatus status)
    {
        // Whoever waits doesn't go on on the ticking thread.
        var filled = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        if (!Post(null, _ =>
            {
                Fill(status);
                filled.SetResult();
            }))
            filled.SetException(new Exception($"TickedTaskSceduler[{Name}]Action队列满了"));
        return filled.Task;
    }

    /// <summary>One round: new tasks come in, those run whose time has come, then what was posted.</summary>
    protected void OnTick(object? state)
    {
        // One reading serves the whole round: a task admitted at 1000 gets NextLoop 1000 and so
        // already runs in this round.
        var now = SharedG.LClock;
        Admit(now);
        RunTasks(now);
        ProcessAction();
    }

    private void Admit(long now)
    {
        // The first round makes its thread the queue's reader, so later rounds must come on the
        // same thread.
        registerQueue.DequeueThreadId ??= Environment.CurrentManagedThreadId;
        // Tasks that find no free slot stay queued until a running one ends.
        while (processorCount < tasks.Length && registerQueue.DequeueFromOneThread(out var task))
        {
            var token = new TokenInTickedTask { NextLoop = now };
            task.TokenByCenter = token;
            tasks[processorCount++] = (task, token);
        }
        // Taken before RunTasks removes ended tasks, so the peak includes those that end in this
        // round.
        maxProcessCount = Math.Max(maxProcessCount, processorCount);
        if (registerQueue.Dirty && processorCount == tasks.Length)
            logger.FatalByInterval(60, "TickedTaskScheduler[{0}]执行队列满了", Name);
    }

    /// <summary>
    /// Packs the survivors to the front in their order: when B of A, B, C ends, C moves from slot 2
    /// to slot 1 and kept is 2.
    /// </summary>
    private void RunTasks(long now)
    {
        var kept = 0;
        for (var i = 0; i < processorCount; i++)
        {
            var (task, token) = tasks[i];
            if (!Keeps(task, ref token.NextLoop, now))
                continue;
            if (kept < i)
                tasks[kept] = (task, token);
            kept++;
        }
        // Lets go of ended tasks and leftover copies, so the table doesn't keep them alive.
        Array.Clear(tasks, kept, processorCount - kept);
        processorCount = kept;
    }

    private static bool Keeps(ITickedTask task, ref long next, long now)
    {
        // An exception from Dirty removes the task as well, and the others go on.
        try
        {
            // With next at 500 and now at 400 the task runs only if dirty; at 500 it runs either
            // way. OnTick moves next through the ref, and a task that leaves it unchanged runs
            // again next round.
            return (now < next && !task.Dirty) || task.OnTick(ref next);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "上层发生异常，故此将此TickedTask从调度器中移除。");
            return false;
        }
    }

    private void ProcessAction()
    {
        actionQueue.DequeueThreadId ??= Environment.CurrentManagedThreadId;
        // Actions posted by an action still run in this round, and one that throws doesn't stop
        // the rest.
        while (actionQueue.DequeueFromOneThread(out var posted))
            try
            {
                posted.Action(posted.State);
            }
            catch (Exception e)
            {
                logger.Error(e, "处理异步Action异常。");
            }
    }

    private void Fill(TickedTaskSchedulerStatus status)
    {
        status.TaskMax = maxProcessCount;
        status.TaskNow = processorCount;
        status.TaskTotal = registerQueue.TotalInCount;
        status.RegisterQueueMax = registerQueue.MaxCount;
        status.RegisterQueueRejected = registerQueue.RejectedCount;
        status.ActionQueueMax = actionQueue.MaxCount;
        status.ActionQueueRejected = actionQueue.RejectedCount;
        foreach (var (task, _) in tasks.AsSpan(0, processorCount))
            status.Tasks.Inc(task.NameDbgOnly ?? "空任务");
    }
}
