namespace MLib;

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
