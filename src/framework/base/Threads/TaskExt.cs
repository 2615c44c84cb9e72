using System.Diagnostics.CodeAnalysis;
using System.Runtime.ExceptionServices;

namespace MLib;

public static class TaskExt
{
    private const string DefaultMessage = "后台Task运行异常";

    private const TaskContinuationOptions OnSuccess = TaskContinuationOptions.OnlyOnRanToCompletion;
    private const TaskContinuationOptions OnError = TaskContinuationOptions.OnlyOnFaulted;

    /// <summary>The exception within an aggregate that holds just one; anything else stays as it is.</summary>
    [return: NotNullIfNotNull(nameof(ex))]
    public static Exception? UnwrapIfSingleExceptionG(this Exception? ex) =>
        ex is AggregateException { InnerExceptions: [var only] } ? only : ex;

    /// <summary>What a task failed with, null when it didn't.</summary>
    public static Exception? UnwrapIfSingleExceptionG(this Task task) => task.Exception.UnwrapIfSingleExceptionG();

    public static Task<object?> AsTaskExceptionG(this Exception ex) => Task.FromException<object?>(ex);
    public static Task<T> AsTaskExceptionG<T>(this Exception ex) => Task.FromException<T>(ex);
    public static Task<T> FromException<T>(Exception e) => Task.FromException<T>(e);
    public static Task<T> AsTaskResultG<T>(this T result) => Task.FromResult(result);
    public static Task<T[]> WhenAll<T>(this IEnumerable<Task<T>> tasks) => Task.WhenAll(tasks);

    public static Task StartNew(this TaskScheduler scheduler, Action action) =>
        Task.Factory.StartNew(action, CancellationToken.None, TaskCreationOptions.None, scheduler);

    /// <summary>Runs it in the thread pool and blocks until it ends. As it never comes back here, the main thread may call this.</summary>
    public static void RunSyncG(this Func<Task> func) => Task.Run(func).GetAwaiter().GetResult();

    /// <inheritdoc cref="RunSyncG(Func{Task})"/>
    public static T RunSyncG<T>(this Func<Task<T>> func) => Task.Run(func).GetAwaiter().GetResult();

    /// <summary>Blocks until the task ends.</summary>
    public static T GetResultG<T>(this Task<T> task)
    {
        WaitFor(task);
        return task.Result;
    }

    /// <summary>Blocks until the task ends. The result is null when the task has none.</summary>
    public static object? GetResultG(this Task task)
    {
        WaitFor(task);
        var result = task.GetType().GetFastGetterG(nameof(Task<>.Result))?.Invoke(task);
        // What async methods return that are declared without a result.
        return result?.GetType().FullName == "System.Threading.Tasks.VoidTaskResult" ? null : result;
    }

    private static void WaitFor(Task task)
    {
        try
        {
            task.Wait();
        }
        catch (AggregateException e)
        {
            ExceptionDispatchInfo.Throw(e.UnwrapIfSingleExceptionG());
        }
    }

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

    // These return the task they were given, so that one can follow the other: one of the two runs, or none after a
    // cancellation. "In UI" means on the main thread and must be asked for there; else the thread that ends the task runs it.

    public static Task SuccessG(
        this Task task, Action fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnSuccess) =>
        Then(task, _ => fn(), onUiThread, taskOptions);

    public static Task<T> SuccessG<T>(
        this Task<T> task, Action<T> fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnSuccess) =>
        Then(task, done => fn(done.Result), onUiThread, taskOptions);

    public static Task ErrorG(
        this Task task, Action<Exception> fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnError) =>
        Then(task, done => fn(done.UnwrapIfSingleExceptionG()!), onUiThread, taskOptions);

    public static Task<T> ErrorG<T>(
        this Task<T> task, Action<Exception> fn, bool onUiThread = false, TaskContinuationOptions taskOptions = OnError) =>
        Then(task, done => fn(done.UnwrapIfSingleExceptionG()!), onUiThread, taskOptions);

    public static Task SuccessInUI(this Task task, Action fn) => task.SuccessG(fn, onUiThread: true);
    public static Task<T> SuccessInUI<T>(this Task<T> task, Action<T> fn) => task.SuccessG(fn, onUiThread: true);
    public static Task ErrorInUI(this Task task, Action<Exception> fn) => task.ErrorG(fn, onUiThread: true);
    public static Task<T> ErrorInUI<T>(this Task<T> task, Action<Exception> fn) => task.ErrorG(fn, onUiThread: true);

    public static void OnEnd(this Task task, Action onSuccess, Action<Exception> onError) =>
        task.SuccessG(onSuccess).ErrorG(onError);

    public static void OnEnd<T>(this Task<T> task, Action<T> onSuccess, Action<Exception> onError) =>
        task.SuccessG(onSuccess).ErrorG(onError);

    public static void OnEndInUI(this Task task, Action onSuccess, Action<Exception> onError) =>
        task.SuccessInUI(onSuccess).ErrorInUI(onError);

    public static void OnEndInUI<T>(this Task<T> task, Action<T> onSuccess, Action<Exception> onError) =>
        task.SuccessInUI(onSuccess).ErrorInUI(onError);

    private static TTask Then<TTask>(TTask task, Action<TTask> fn, bool onUiThread, TaskContinuationOptions options)
        where TTask : Task
    {
        var scheduler = onUiThread ? TaskScheduler.FromCurrentSynchronizationContext() : TaskScheduler.Default;
        if (!onUiThread)
            options |= TaskContinuationOptions.ExecuteSynchronously;
        task.ContinueWith(done => fn((TTask)done), CancellationToken.None, options, scheduler);
        return task;
    }
}
