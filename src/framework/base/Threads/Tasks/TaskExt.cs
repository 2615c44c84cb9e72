using System.Diagnostics.CodeAnalysis;
using System.Runtime.ExceptionServices;

namespace MLib;

public static partial class TaskExt
{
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
}
