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
