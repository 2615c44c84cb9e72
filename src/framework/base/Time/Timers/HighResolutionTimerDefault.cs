namespace KXFrameWork.Common;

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
