namespace MLib;

public static partial class TaskUtils
{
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
