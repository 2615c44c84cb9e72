namespace MLib;

public sealed class ActionArgPair<T>(T arg, Action<T> action) : IKXCallable
{
    public T Arg => arg;
    public void Call() => action(arg);
}
