namespace KXFrameWork.Common;

/// <summary>The process's tick of 1 ms, of which there is one.</summary>
public abstract class GTimer : IDisposable
{
    private static GTimer? instance;

    protected GTimer() => _ = new SingletonWatcher<GTimer>();

    public static GTimer Instance
    {
        get => instance ?? throw new ArgumentNullException(null, "GTimer必须由派生类来初始化。");
        protected set => instance = value;
    }

    protected static bool Registered => instance is not null;

    /// <summary>Starts to tick, unless it has: the first action stays. The action must not throw.</summary>
    public abstract void InitIf(Action onTick);

    /// <summary>Ends the ticks for good.</summary>
    public abstract void Dispose();
}

/// <summary>
/// One thread keeps time and another one ticks, so that a long tick swallows those it outlasts and delays none.
/// </summary>
[KXInitOnBoot(1024)]
public sealed class GTimerHighResolutionImpl : GTimer
{
    private readonly object syncObj = new();
    private readonly AutoResetEvent tickEvent = new(false);
    private volatile IHighResolutionTimer? timer;
    private volatile bool stopping;

    private GTimerHighResolutionImpl() => ApplicationEventHub.OnExit += Dispose;

    /// <summary>Whether the boot step <see cref="Register"/> is to run.</summary>
    public static bool Enable_Register()
    {
        var bound = Solo<IHighResolutionTimerFac>.Exists;
        AdvBootLogger.Trace("GTimer[{0}]", bound.ToRW());
        return bound;
    }

    [KXAutoInvokeMethod]
    public static void Register()
    {
        if (!Registered)
            Instance = new GTimerHighResolutionImpl();
        else if (Instance is not GTimerHighResolutionImpl)
            throw new Exception("GTimer 已经初始化过了：[{0}]".f(Instance.GetType()));
    }

    public override void InitIf(Action onTick)
    {
        if (timer is not null)
            return;
        lock (syncObj)
        {
            if (timer is not null || stopping)
                return;
            timer = Solo<IHighResolutionTimerFac>.One!.CreateAndStart(
                nameof(GTimerHighResolutionImpl), 1, tickEvent, static due => ((AutoResetEvent)due!).Set());
            new Thread(() => Run(onTick)) { Name = "GTimer", IsBackground = true }.Start();
        }
    }

    public override void Dispose()
    {
        lock (syncObj)
        {
            stopping = true;
            tickEvent.Set();
            timer?.Dispose();
            timer = null;
        }
    }

    private void Run(Action onTick)
    {
        while (tickEvent.WaitOne() && !stopping)
            onTick();
    }
}

public sealed class HighResolutionTimerFacDefault
    : SingletonI<HighResolutionTimerFacDefault, IHighResolutionTimerFac>, IHighResolutionTimerFac
{
    public IHighResolutionTimer Create(string name, int periodMS, object? userState, Action<object?> onTick) =>
        new HighResolutionTimerDefault(name, periodMS, userState, onTick);

    public IHighResolutionTimer CreateAndStart(string name, int periodMS, object? userState, Action<object?> onTick) =>
        Create(name, periodMS, userState, onTick).Start();
}

/// <summary>
/// Waits a period, ticks, waits again: a tick that takes long delays the next one, and none is made up for. A tick that
/// throws is the last.
/// </summary>
public sealed class HighResolutionTimerDefault(Action<object?> tick, object? userState, int dueMS, int periodMS, string name)
    : IHighResolutionTimer
{
    private readonly object syncObj = new();

    // Without spinning: it is waited for a thousand times a second.
    private readonly ManualResetEventSlim stopEvent = new(false, spinCount: 0);
    private volatile Thread? thread;

    public HighResolutionTimerDefault(string name, int periodMS, object? userState, Action<object?> tick)
        : this(tick, userState, periodMS, periodMS, name) { }

    public int PeriodMS => periodMS;
    public object? UserState => userState;

    public IHighResolutionTimer Start()
    {
        lock (syncObj)
        {
            Mini.ThrowIfFalse(thread is null, "程序编写错误，HighResolutionTimerDefault已经Start");
            thread = new Thread(Run) { Name = name, IsBackground = true };
            thread.Start();
            return this;
        }
    }

    /// <summary>Waits for a tick that is under way, unless that is the caller.</summary>
    public void Dispose()
    {
        stopEvent.Set();
        Thread? running;
        lock (syncObj)
            running = thread;
        if (running != Thread.CurrentThread)
            running?.Join();
    }

    private void Run()
    {
        try
        {
            for (var wait = dueMS; !stopEvent.Wait(wait); wait = periodMS)
                tick(userState);
        }
        catch (Exception e)
        {
            Mini.Error("程序编写错误：HighResolutionTimerDefault[{0}]异常：{1}", name, e);
        }
        finally
        {
            thread = null;
        }
    }
}
