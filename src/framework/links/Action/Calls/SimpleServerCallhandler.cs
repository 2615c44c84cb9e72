/*
 * Wraps a delegate as a handler, so a lambda can answer calls.
 */
namespace KXFrameWork.Scut;

public sealed class SimpleServerCallhandler<T, TR>(Func<IActionClient, T?, TR> func) : AbstractServerCallhandler<T, TR>
{
    protected override TR DoInner(IActionClient client, T? input) => func(client, input);
}
