using System.Collections.Concurrent;

namespace KXFrameWork.Common;

/// <summary>
/// Runs work on the main thread and gives its task. A function that returns a task begins at once when called there;
/// everything else waits for its turn.
/// </summary>
public static class UITask
{
    public static TaskScheduler? UITaskScheduler { get; set; }
    public static TaskFactory? UITaskFactory { get; set; }

    private static TaskFactory Factory => UITaskFactory ?? throw new InvalidOperationException("UITask还没有Init");

    /// <summary>On the main thread, before anybody runs something.</summary>
    public static void Init()
    {
        UITaskScheduler = TaskScheduler.FromCurrentSynchronizationContext();
        UITaskFactory = new(CancellationToken.None, TaskCreationOptions.DenyChildAttach, TaskContinuationOptions.None, UITaskScheduler);
    }

    public static Task Run(Func<Task> work) => PlatformAware.IsInMainThread ? work() : Factory.StartNew(work).Unwrap();
    public static Task<T> Run<T>(Func<Task<T>> work) => PlatformAware.IsInMainThread ? work() : Factory.StartNew(work).Unwrap();
    public static Task Run(Action work) => Factory.StartNew(work);
    public static Task<T> Run<T>(Func<T> work) => Factory.StartNew(work);

    // For tasks that nobody awaits. Without a logger, the default one tells of a failure.

    public static void RunAndLogError(Func<Task> work, IKXLogger? logger = null) => Run(work).CatchAndLog(logger);
    public static void RunAndLogError<T>(Func<Task<T>> work, IKXLogger? logger = null) => Run(work).CatchAndLog(logger);
    public static void RunAndLogError(Action work, IKXLogger? logger = null) => Run(work).CatchAndLog(logger);
    public static void RunAndLogError<T>(Func<T> work, IKXLogger? logger = null) => Run(work).CatchAndLog(logger);
}

/// <summary>Starts work on <see cref="UTaskScheduler.Default"/>.</summary>
public static class UTask
{
    private static TaskScheduler Scheduler => UTaskScheduler.Default ?? throw new InvalidOperationException("UTaskScheduler还没有启动");

    public static Task RunAsync(Action work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.None, Scheduler);

    public static Task RunAsync(Action<object?> work, object? state) =>
        Task.Factory.StartNew(work, state, CancellationToken.None, TaskCreationOptions.None, Scheduler);

    public static Task<T> RunAsync<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.None, Scheduler);

    public static Task<T> RunAsync<T>(Func<object?, T> work, object? state) =>
        Task.Factory.StartNew(work, state, CancellationToken.None, TaskCreationOptions.None, Scheduler);
}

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
