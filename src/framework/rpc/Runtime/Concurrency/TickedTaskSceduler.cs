namespace KXFrameWork.Common;

/// <summary>Drives small jobs from one thread. Others may register and post.</summary>
public interface ITickedTaskScheduler : IDisposable
{
    string Name { get; }

    /// <returns>False when there are too many.</returns>
    bool Register(ITickedTask processor);

    /// <summary>Runs something once, between two rounds.</summary>
    /// <returns>False when too much is waiting.</returns>
    bool Post(object? state, Action<object?> action);

    /// <summary>The number of the thread that ticks.</summary>
    int ThreadId { get; }

    void TryTrigger(long ticksNow);

    /// <summary>Ends when the scheduler has filled in the report.</summary>
    Task FillSum(TickedTaskSchedulerStatus status);
}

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
        var now = SharedG.LClock;
        Admit(now);
        RunTasks(now);
        ProcessAction();
    }

    private void Admit(long now)
    {
        registerQueue.DequeueThreadId ??= Environment.CurrentManagedThreadId;
        while (processorCount < tasks.Length && registerQueue.DequeueFromOneThread(out var task))
        {
            var token = new TokenInTickedTask { NextLoop = now };
            task.TokenByCenter = token;
            tasks[processorCount++] = (task, token);
        }
        maxProcessCount = Math.Max(maxProcessCount, processorCount);
        if (registerQueue.Dirty && processorCount == tasks.Length)
            logger.FatalByInterval(60, "TickedTaskScheduler[{0}]执行队列满了", Name);
    }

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
        Array.Clear(tasks, kept, processorCount - kept);
        processorCount = kept;
    }

    private static bool Keeps(ITickedTask task, ref long next, long now)
    {
        try
        {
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

/// <summary>
/// The schedulers that the program registered in the container under the names Red, Blue and White, as the first look found
/// them.
/// </summary>
public static class TickedTaskSchedulers
{
    private static readonly Lazy<ITickedTaskScheduler?> red = new(static () => Find("Red"));
    private static readonly Lazy<ITickedTaskScheduler?> blue = new(static () => Find("Blue"));
    private static readonly Lazy<ITickedTaskScheduler?> white = new(static () => Find("White"));

    public static ITickedTaskScheduler? RedScheduler => red.Value;
    public static ITickedTaskScheduler? BlueScheduler => blue.Value;

    /// <summary>The scheduler on which those go on who wait for a task.</summary>
    public static ITickedTaskScheduler? WhiteScheduler => white.Value;

    public static TickedTaskScedulerTraced? RedTraced => RedScheduler as TickedTaskScedulerTraced;

    public static void Dispose()
    {
        BlueScheduler?.Dispose();
        RedScheduler?.Dispose();
        WhiteScheduler?.Dispose();
    }

    public static void SetTaskResultInTickedWhiteScheduler<T>(TaskCompletionSource<T> tcs, T result) =>
        RunInWhite(() => tcs.TrySetResult(result));

    public static void SetTaskExceptionInTickedWhiteScheduler<T>(TaskCompletionSource<T> tcs, Exception ex) =>
        RunInWhite(() => tcs.TrySetException(ex));

    /// <summary>In the thread pool when White is full or missing: somebody waits for this.</summary>
    private static void RunInWhite(Action action)
    {
        if (WhiteScheduler?.Post(null, _ => action()) != true)
            KXThreadPool.QueueAction("TickedTask", action);
    }

    private static ITickedTaskScheduler? Find(string name) =>
        Container.TryResolveNamed<ITickedTaskScheduler>(name, warn: false);
}

public static class TickedTaskSchedulerUtils
{
    public static void PostEx<T>(this ITickedTaskScheduler scheduler, T state, Action<T> action) =>
        scheduler.Post((state, action), static both =>
        {
            var (state, action) = ((T, Action<T>))both!;
            action(state);
        });
}

/// <summary>What a scheduler knows of a task.</summary>
public sealed class TokenInTickedTask
{
    /// <summary>When it runs next, as <see cref="SharedG.LClock"/> counts.</summary>
    public long NextLoop;

    /// <summary>For the task's owner.</summary>
    public object? Token { get; set; }
}
