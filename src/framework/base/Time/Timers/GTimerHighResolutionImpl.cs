namespace KXFrameWork.Common;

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
