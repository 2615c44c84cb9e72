/*
 * Wraps a Promise<bool> whose value carries no meaning, so settling, callbacks and the
 * single-settlement rule all come from there.
 */
namespace KXFrameWork.Common;

/// <summary>A <see cref="Promise{T}"/> of nothing but the end.</summary>
public sealed class Promise
{
    private readonly Promise<bool> inner = new();

    internal Task Task => inner.Task;

    public void Resolve() => inner.Resolve(true);
    public void Reject(Exception e) => inner.Reject(e);

    public Promise Then(Action onResolved)
    {
        // Drops the placeholder value, which callers never see.
        inner.Then(_ => onResolved());
        return this;
    }

    public Promise Catch(Action<Exception> onRejected)
    {
        inner.Catch(onRejected);
        return this;
    }
}
