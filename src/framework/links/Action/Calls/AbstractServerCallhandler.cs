/*
 * Adapts the untyped Do to a typed method by casting the argument to T before DoInner.
 */
namespace KXFrameWork.Scut;

public abstract class AbstractServerCallhandler<T, TR> : IServerCallHandler
{
    public object? Do(IActionClient client, object? ti) => DoInner(client, (T?)ti);

    protected abstract TR DoInner(IActionClient client, T? input);
}
