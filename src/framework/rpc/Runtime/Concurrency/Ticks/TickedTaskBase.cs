/*
 * Gives a task its one-time start and a result to await, while derived classes supply the step in
 * OnTickInner. Start registers the task with a scheduler, which then calls OnTick in its rounds
 * until that returns false. However the task ends, its result or exception goes into the ended
 * source by way of the White scheduler, and StartAsync hands out that source's task.
 */
namespace KXFrameWork.Common;

/// <summary>A task that can be started, once, and awaited.</summary>
public abstract class TickedTaskBase(string name) : ITickedTask
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TickedTaskBase");

    private readonly InterlockedFlag started = new();
    private readonly TaskCompletionSource<bool> ended = new();

    public string NameDbgOnly => name;
    public TokenInTickedTask? TokenByCenter { get; set; }
    public ITickedTaskScheduler? Scheduler { get; private set; }
    public abstract bool Dirty { get; }

    public void Start(ITickedTaskScheduler? center)
    {
        Mini.ThrowNullIf(center, "程序编写错误：[{0}]的TickedTaskScheduler没有注册", name);
        // Later calls do nothing, so a second StartAsync yields the same task. A null center
        // throws before the flag is set, so a start can still follow.
        if (!started.TrySetFlag())
            return;
        // Set before Register, because the ticking thread may run the task as soon as it is
        // queued.
        Scheduler = center;
        if (!center.Register(this))
            TickedTaskSchedulers.SetTaskExceptionInTickedWhiteScheduler(
                ended, new Exception($"TickedTask[{name}]没有启动：[{center.Name}]注册队列满了"));
    }

    public void StartRed() => Start(TickedTaskSchedulers.RedScheduler);
    public void StartBlue() => Start(TickedTaskSchedulers.BlueScheduler);
    public void StartWhite() => Start(TickedTaskSchedulers.WhiteScheduler);

    /// <summary>Ends with the task, with false or with what it threw.</summary>
    public Task<bool> StartAsync(ITickedTaskScheduler? center)
    {
        Start(center);
        return ended.Task;
    }

    public Task<bool> StartRedAsync() => StartAsync(TickedTaskSchedulers.RedScheduler);
    public Task<bool> StartBlueAsync() => StartAsync(TickedTaskSchedulers.BlueScheduler);
    public Task<bool> StartWhiteAsync() => StartAsync(TickedTaskSchedulers.WhiteScheduler);

    public bool OnTick(ref long nextLoopTS)
    {
        // Exceptions stop here: the waiter gets them, and false makes the scheduler drop the task.
        try
        {
            if (OnTickInner(ref nextLoopTS))
                return true;
            TickedTaskSchedulers.SetTaskResultInTickedWhiteScheduler(ended, false);
        }
        catch (Exception e)
        {
            logger.Fatal(e, "OnTick出现异常，终止运行。");
            TickedTaskSchedulers.SetTaskExceptionInTickedWhiteScheduler(ended, e);
        }
        return false;
    }

    /// <inheritdoc cref="ITickedTask.OnTick"/>
    protected abstract bool OnTickInner(ref long nextLoopTS);
}
