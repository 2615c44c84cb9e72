namespace MLib;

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
