namespace Client.Testing;

/// <summary>
/// Time that passes with the frames, so that battles take no longer than the processor needs for them. Who waits for it on other
/// threads has done his work before the frame goes on.
/// </summary>
public sealed class FrameClock : TimeProvider
{
    /// <summary>As long as a player's frame takes. Whoever needs more goes on beside the next one.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(1 / 60.0);

    private readonly Lock gate = new();
    private readonly DateTimeOffset begin = DateTimeOffset.UtcNow;
    private readonly List<Alarm> alarms = [];
    private TimeSpan now;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public static FrameClock Of(World world)
    {
        var clock = new FrameClock();
        world.System<Hand>().Clock = clock;
        world.Time.Clock = clock;
        return clock;
    }

    /// <summary>For who measures frames.</summary>
    public bool StandsStill { get; set; }

    public override long GetTimestamp()
    {
        lock (gate)
            return now.Ticks;
    }

    public override DateTimeOffset GetUtcNow() => begin + new TimeSpan(GetTimestamp());

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var alarm = new Alarm(this, () => callback(state));
        alarm.Change(dueTime, period);
        return alarm;
    }

    /// <summary>Without a frame, as if one took that long.</summary>
    public void Advance(double seconds)
    {
        var end = now + TimeSpan.FromSeconds(seconds);
        while (TakeNext(end) is { Length: > 0 } due)
            Task.WaitAll([.. due.Select(alarm => Task.Run(alarm.Ring))], patience);
        lock (gate)
            now = end;
    }

    /// <summary>Those whose time comes first, if it comes before the end.</summary>
    private Alarm[] TakeNext(TimeSpan end)
    {
        lock (gate)
        {
            var next = alarms.Count == 0 ? end : alarms.Min(alarm => alarm.Due);
            if (next > end)
                return [];
            now = next > now ? next : now;
            Alarm[] due = [.. alarms.Where(alarm => alarm.Due <= now)];
            alarms.RemoveAll(alarm => alarm.Due <= now);
            return due;
        }
    }

    /// <summary>Moves the clock at the beginning of each frame.</summary>
    private sealed class Hand : WorldSystem
    {
        public FrameClock? Clock { get; set; }

        public override Stage Stage => Stage.Input;

        public override void Step()
        {
            if (Clock is { StandsStill: false } clock)
                clock.Advance(World.Time.UnscaledDelta);
        }
    }

    private sealed class Alarm(FrameClock clock, Action ring) : ITimer
    {
        public TimeSpan Due { get; private set; }

        public Action Ring => ring;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            if (period != Timeout.InfiniteTimeSpan)
                throw new NotSupportedException("It rings once");
            lock (clock.gate)
            {
                clock.alarms.Remove(this);
                Due = clock.now + dueTime;
                if (dueTime != Timeout.InfiniteTimeSpan)
                    clock.alarms.Add(this);
            }
            return true;
        }

        public void Dispose()
        {
            lock (clock.gate)
                clock.alarms.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
