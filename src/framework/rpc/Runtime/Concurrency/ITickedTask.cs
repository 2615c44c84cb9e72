namespace KXFrameWork.Common;

/// <summary>A small job that a <see cref="ITickedTaskScheduler"/> calls again and again, always on its one thread.</summary>
public interface ITickedTask
{
    /// <summary>For statistics and logs.</summary>
    string? NameDbgOnly { get; }

    /// <summary>Whether the task wants to run before its time.</summary>
    bool Dirty { get; }

    /// <param name="nextLoopTS">To be set to when it wants to run next, as <see cref="SharedG.LClock"/> counts.</param>
    /// <returns>False when it has finished.</returns>
    bool OnTick(ref long nextLoopTS);

    /// <summary>Belongs to the scheduler.</summary>
    TokenInTickedTask? TokenByCenter { get; set; }

    ITickedTaskScheduler? Scheduler { get; }
}

public interface IHasCoverPercent
{
    /// <summary>The part of the last second in which it was busy, from 0 to 1.</summary>
    double CoveredPercent { get; }
}

/// <inheritdoc cref="ITickedTask.OnTick"/>
public delegate bool TickedTaskOnTickDelegate(ref long nextLoopTS);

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
        if (!started.TrySetFlag())
            return;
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

/// <summary>A task written as an iterator: each value is the time of its next step, as <see cref="SharedG.LClock"/> counts.</summary>
public sealed class TickedTaskByCoroutine : TickedTaskBase
{
    private readonly ICanBeDirty? canBeDirty;
    private readonly Func<IEnumerator<long>> coroutineFunc;
    private IEnumerator<long>? coroutine;

    public TickedTaskByCoroutine(string name, ICanBeDirty? canBeDirty, Func<IEnumerator<long>> coroutineFunc) : base(name)
    {
        Mini.ThrowNullIf(coroutineFunc, "coroutine 不能为null");
        (this.canBeDirty, this.coroutineFunc) = (canBeDirty, coroutineFunc);
    }

    public override bool Dirty => canBeDirty is { Dirty: true };

    protected override bool OnTickInner(ref long nextLoopTS)
    {
        coroutine ??= coroutineFunc();
        if (!coroutine.MoveNext())
            return false;
        nextLoopTS = coroutine.Current;
        return true;
    }
}

/// <summary>A task that is one function.</summary>
public sealed class WrappedTickedTask : TickedTaskBase
{
    private readonly ICanBeDirty? canBeDirty;
    private readonly TickedTaskOnTickDelegate onTickDelegate;

    public WrappedTickedTask(string name, ICanBeDirty? canBeDirty, TickedTaskOnTickDelegate onTickDelegate) : base(name)
    {
        Mini.ThrowNullIf(onTickDelegate, "onTickDelegate 不能为null");
        (this.canBeDirty, this.onTickDelegate) = (canBeDirty, onTickDelegate);
    }

    public override bool Dirty => canBeDirty is { Dirty: true };
    protected override bool OnTickInner(ref long nextLoopTS) => onTickDelegate(ref nextLoopTS);
}
