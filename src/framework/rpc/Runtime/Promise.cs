namespace KXFrameWork.Common;

/// <summary>
/// A result that comes later, for code that passes callbacks on instead of waiting. It is settled once; callbacks run
/// where that happens, or at once when it has happened.
/// </summary>
public sealed class Promise<T>
{
    private readonly TaskCompletionSource<T> source = new();

    internal Task<T> Task => source.Task;

    public void Resolve(T value) => source.TrySetResult(value);
    public void Reject(Exception e) => source.TrySetException(e);

    public Promise<T> Then(Action<T> onResolved)
    {
        Task.SuccessG(onResolved);
        return this;
    }

    public Promise<T> Catch(Action<Exception> onRejected)
    {
        Task.ErrorG(onRejected);
        return this;
    }
}

/// <summary>A <see cref="Promise{T}"/> of nothing but the end.</summary>
public sealed class Promise
{
    private readonly Promise<bool> inner = new();

    internal Task Task => inner.Task;

    public void Resolve() => inner.Resolve(true);
    public void Reject(Exception e) => inner.Reject(e);

    public Promise Then(Action onResolved)
    {
        inner.Then(_ => onResolved());
        return this;
    }

    public Promise Catch(Action<Exception> onRejected)
    {
        inner.Catch(onRejected);
        return this;
    }
}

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

    private static void Reject(Task task, Action<Exception> reject) => task.ContinueWith(
        done => reject(done.UnwrapIfSingleExceptionG() ?? new TaskCanceledException(done)),
        CancellationToken.None,
        TaskContinuationOptions.NotOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously,
        TaskScheduler.Default);
}
