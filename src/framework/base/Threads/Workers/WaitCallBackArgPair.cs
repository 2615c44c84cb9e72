/*
 * Binds an argument to its action, so that Call needs none.
 */
namespace MLib;

public sealed class WaitCallBackArgPair(object? arg, Action<object?> action) : IKXCallable
{
    public object? Arg => arg;
    public void Call() => action(arg);
}
