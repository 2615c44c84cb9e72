using System.Collections.Concurrent;

namespace KXFrameWork.Common;

/// <summary>
/// Tasks for the main thread, one a frame, so that many of them never make a frame long. Waiting for one on the main thread
/// never ends.
/// </summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class UTaskScheduler
{
    /// <summary>Null until the component exists that empties its queue.</summary>
    public static MainQueueTaskScheduler? Default { get; set; }

    public static void ColdBind() => OnPlayInvoker.DoIfPlayAndRegister(static () => _ = UTaskSchedulerMB.Instance);

    public sealed class MainQueueTaskScheduler : TaskScheduler
    {
        private readonly ConcurrentQueue<Task> waiting = [];

        /// <summary>Runs the first in the queue, if there is any.</summary>
        public void ExecuteOne()
        {
            if (waiting.TryDequeue(out var task))
                TryExecuteTask(task);
        }

        protected override void QueueTask(Task task) => waiting.Enqueue(task);
        protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => false;
        protected override IEnumerable<Task> GetScheduledTasks() => waiting.ToArray();
    }

    public sealed class UTaskSchedulerMB : SingletonMB<UTaskSchedulerMB, UTaskSchedulerMB>
    {
        protected override void OnWake() => Default ??= new();
        protected override void OnStart() => AdvBootLogger.Trace("UTaskScheduler运行中");
        protected override void OnUpdate() => Default?.ExecuteOne();
    }
}
