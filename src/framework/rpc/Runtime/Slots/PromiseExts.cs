/*
 * Converts both ways: a promise hands out its inner task, while a task gets a new promise that
 * success resolves and the private Reject settles in the other cases.
 */
namespace KXFrameWork.Common;

/// <summary>Turns promises into tasks and back. A cancelled task rejects its promise.</summary>
public static class PromiseExts
{
    public static Task ToTask(this Promise promise) => promise.Task;
    public static Task<T> ToTask<T>(this Promise<T> promise) => promise.Task;

    public static Promise ToPromise(this Task task)
    {
        var promise = new Promise();
        task.SuccessG(promise.Resolve);
        Reject(task, promise.Reject);
        return promise;
    }

    public static Promise<T> ToPromise<T>(this Task<T> task)
    {
        var promise = new Promise<T>();
        task.SuccessG(promise.Resolve);
        Reject(task, promise.Reject);
        return promise;
    }

    /// <summary>
    /// Runs only for faulted or cancelled tasks. Cancellation leaves no exception to unwrap, so a
    /// TaskCanceledException stands in, and Catch callbacks still hear of it.
    /// </summary>
    private static void Reject(Task task, Action<Exception> reject) => task.ContinueWith(
        done => reject(done.UnwrapIfSingleExceptionG() ?? new TaskCanceledException(done)),
        CancellationToken.None,
        TaskContinuationOptions.NotOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously,
        TaskScheduler.Default);
}
