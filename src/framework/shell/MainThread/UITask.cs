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
