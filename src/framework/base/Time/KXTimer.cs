namespace KXFrameWork.Common;

/// <summary>
/// The platform's timer, counted under a memo in <see cref="KXThreadCounter"/> until it is disposed, which is due exactly
/// once. What the callback throws is logged and the timer goes on.
/// </summary>
public sealed class KXTimer : IDisposable
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXTime");

    private readonly Timer timer;
    private readonly string memo;
    private readonly bool counted;

    /// <param name="dueTime">Milliseconds until the first call, -1 for never.</param>
    /// <param name="period">Milliseconds between calls, -1 for a single one.</param>
    public KXTimer(string memo, Action<object?> callback, object? state, long dueTime, long period)
        : this(memo, callback, state, TimeSpan.FromMilliseconds(dueTime), TimeSpan.FromMilliseconds(period)) { }

    public KXTimer(string memo, Action<object?> callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        ArgumentNullException.ThrowIfNull(memo);
        this.memo = memo;
        timer = new Timer(Create(memo, callback), state, dueTime, period);
        counted = KXThreadCounter.TimerCreate(memo);
    }

    /// <summary>A callback for any timer that is counted and logged in the same way.</summary>
    public static TimerCallback Create(string memo, Action<object?> callback) =>
        new(KXThreadWrapper.Wrap(callback, memo, logger, "TimerCallback[{0}]执行异常"));

    public bool Change(int dueTime, int period) => timer.Change(dueTime, period);
    public bool Change(TimeSpan dueTime, TimeSpan period) => timer.Change(dueTime, period);

    public void Dispose()
    {
        timer.Dispose();
        KXThreadCounter.TimerDispose(memo, counted);
    }
}
