namespace MLib;

public sealed class FuncArgPair<T, TResult>(T arg, Func<T, TResult> func) : IKXExecuable<TResult>
{
    public T Arg => arg;
    public TResult Exec() => func(arg);
}
