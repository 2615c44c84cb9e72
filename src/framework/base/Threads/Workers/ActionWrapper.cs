namespace MLib;

public sealed class ActionWrapper(Action action) : IKXCallable
{
    public void Call() => action();
}
