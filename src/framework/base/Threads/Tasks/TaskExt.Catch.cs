namespace MLib;

public static partial class TaskExt
{
    private const string DefaultMessage = "后台Task运行异常";

    // For tasks that nobody awaits. Without a logger, the default one writes.

    public static Task CatchAndLog(this Task task, IKXLogger? logger = null)
    {
        // Each remote call has such a task, and nearly all end well: so nothing is made for an error before there is one.
        task.ContinueWith(
            static (failed, logger) => ((IKXLogger?)logger ?? DefaultLogger.One).Error(failed.UnwrapIfSingleExceptionG(), DefaultMessage),
            logger, CancellationToken.None, OnError | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
        return task;
    }

    public static Task CatchAndLogError(this Task task, string? msg, IKXLogger? logger = null) =>
        task.ErrorG(e => (logger ?? DefaultLogger.One).Error(e, msg ?? DefaultMessage));

    public static Task CatchAndLogFatal(this Task task, string? msg, IKXLogger? logger = null) =>
        task.ErrorG(e => (logger ?? DefaultLogger.One).Fatal(e, msg ?? DefaultMessage));

    /// <summary>Ends successfully with the task, whatever comes of it.</summary>
    public static async Task IgnoreG(this Task task) => await task.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

    /// <inheritdoc cref="IgnoreG"/>
    public static Task EatError(this Task task) => task.IgnoreG();

    /// <summary>Says that a task is left alone on purpose.</summary>
    public static void NoOp(this Task task) { }
}
