namespace MLib;

/// <summary>
/// Delays by the process's tick of 1 ms, see <see cref="GTimer"/>; without one they throw. What awaits a delay goes on in
/// the thread pool or where its own context sends it, never on the tick's thread.
/// </summary>
public static class TaskUtils
{
    public static readonly Task<bool> Completed = TypeConstantsG.TrueTask;
    public static readonly Task<bool> CompletedFalse = TypeConstantsG.FalseTask;
    public static readonly Task<object?> CompletedNull = TypeConstantsG.EmptyTask;

    private static readonly TaskUtilsG6 shortDelays = new();
    private static readonly TaskUtilsSorted longDelays = new();

    /// <summary>Starts the tick, if nobody has yet.</summary>
    public static void InitIf() => GTimer.Instance.InitIf(static () =>
    {
        longDelays.Tick();
        shortDelays.Tick();
    });

    /// <summary>Delays up to 60 ms are exact to the tick; longer ones are the platform's.</summary>
    public static Task Delay(int millisecondsDelay)
    {
        InitIf();
        return shortDelays.Delay(millisecondsDelay);
    }

    /// <summary>Waits until the low 32 bits of <see cref="SharedG.LClock"/> have come to a value.</summary>
    public static Task DelayUntil(uint time)
    {
        InitIf();
        var now = unchecked((uint)SharedG.LClock);
        return shortDelays.Delay(now < time ? time - now : 0);
    }

    /// <summary>Ends the tick for good. Delays that are pending stay so.</summary>
    public static void Dispose() => GTimer.Instance.Dispose();

    /// <summary>
    /// One delay at a time, for a loop that waits for other things as well: a new delay withdraws the last one, which then
    /// never completes. For one user at a time.
    /// </summary>
    public sealed class DelayAgent
    {
        private TaskUtilsSorted.DelayTask? pending;

        public Task Delay(int ms)
        {
            InitIf();
            Reset();
            if (ms <= TaskUtilsG6.MAX_DELAY_MS)
                return shortDelays.Delay(ms);
            pending = longDelays.Delay(ms);
            return pending.Task;
        }

        public void Reset()
        {
            if (pending is { Task.IsCompleted: false })
                longDelays.Remove(pending);
            pending = null;
        }
    }
}

public static class HighResolutionTimerDefaultConfig
{
    /// <summary>Asks for the 1 ms tick. The composition root sets it before linking; the delays need the tick.</summary>
    public static bool Enable { get; set; }
}

/// <summary>
/// Short delays. Those that end in the same millisecond share a task, which is kept in the slot of that millisecond; as
/// there are more slots than a delay is long, whatever else is found there is overdue.
/// </summary>
internal sealed class TaskUtilsG6
{
    public const int MAX_DELAY_MS = 60;
    private const int WAIT_ITEM_ARRAY_SIZE = 64;

    private readonly WaitItem?[] waitItems = new WaitItem?[WAIT_ITEM_ARRAY_SIZE];

    public Task Delay(long millisecondsDelay) =>
        millisecondsDelay <= 0 ? TaskUtils.Completed
        : millisecondsDelay <= MAX_DELAY_MS ? UntilLong(SharedG.LClock + millisecondsDelay)
        : Task.Delay(TimeSpan.FromMilliseconds(millisecondsDelay));

    public void Tick()
    {
        var now = SharedG.LClock;
        foreach (ref var slot in waitItems.AsSpan())
            if (slot is { } item && item.WakeupTime <= now)
                TryReplace(ref slot, item, null);
    }

    /// <param name="wakeupTime">At most <see cref="MAX_DELAY_MS"/> from now.</param>
    private Task UntilLong(long wakeupTime)
    {
        ref var slot = ref waitItems[wakeupTime % WAIT_ITEM_ARRAY_SIZE];
        WaitItem? mine = null;
        while (true)
        {
            var found = Volatile.Read(ref slot);
            if (found?.WakeupTime == wakeupTime)
                return found.Task;
            // This thread was held up for longer than its delay.
            if (found?.WakeupTime > wakeupTime)
                return TaskUtils.Completed;
            mine ??= new(wakeupTime);
            if (TryReplace(ref slot, found, mine))
                return mine.Task;
        }
    }

    /// <summary>Only who takes an item out completes it.</summary>
    private static bool TryReplace(ref WaitItem? slot, WaitItem? old, WaitItem? item)
    {
        if (Interlocked.CompareExchange(ref slot, item, old) != old)
            return false;
        old?.SetResult();
        return true;
    }

    private sealed class WaitItem(long wakeupTime) : TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        public long WakeupTime => wakeupTime;
    }
}

/// <summary>Long delays that can be withdrawn. Those that end in the same millisecond share a task.</summary>
internal sealed class TaskUtilsSorted
{
    private readonly SortedList<long, DelayTask> pending = [];

    public DelayTask Delay(int millisecondsDelay)
    {
        lock (pending)
        {
            // Read under the lock, the clock can't be behind a tick that took this millisecond out already.
            var ticks = SharedG.LClock + millisecondsDelay;
            if (!pending.TryGetValue(ticks, out var task))
                pending.Add(ticks, task = new(ticks));
            task.Refs++;
            return task;
        }
    }

    /// <summary>Takes back one <see cref="Delay"/>. The task is dropped with its last holder and never completes.</summary>
    public void Remove(DelayTask task)
    {
        lock (pending)
            if (--task.Refs == 0)
                pending.Remove(task.Ticks);
    }

    public void Tick()
    {
        while (TakeDue() is { } task)
            task.SetResult();
    }

    private DelayTask? TakeDue()
    {
        lock (pending)
        {
            if (pending.Count == 0 || pending.GetKeyAtIndex(0) > SharedG.LClock)
                return null;
            var first = pending.GetValueAtIndex(0);
            pending.RemoveAt(0);
            return first;
        }
    }

    internal sealed class DelayTask(long ticks) : TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        public long Ticks => ticks;
        public int Refs { get; set; }
    }
}
