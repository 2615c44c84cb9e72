namespace MLib;

/// <summary>Binds work to its arguments in one allocation, without a closure.</summary>
public static class KXCallable
{
    public static IKXCallable Create(Action action) => new ActionWrapper(action);

    /// <summary>The action gets null.</summary>
    public static IKXCallable Create(Action<object?> action) => new WaitCallBackArgPair(null, action);

    public static IKXCallable Create(object? state, Action<object?> action) => new WaitCallBackArgPair(state, action);
    public static IKXCallable Create<T>(T arg, Action<T> func) => new ActionArgPair<T>(arg, func);

    public static IKXCallable Create<T1, T2>(T1 arg1, T2 arg2, Action<T1, T2> action) =>
        Create((arg1, arg2, action), static all => all.action(all.arg1, all.arg2));

    public static IKXCallable Create<T1, T2, T3>(T1 arg1, T2 arg2, T3 arg3, Action<T1, T2, T3> action) =>
        Create((arg1, arg2, arg3, action), static all => all.action(all.arg1, all.arg2, all.arg3));

    public static IKXCallable Create<T1, T2, T3, T4>(T1 arg1, T2 arg2, T3 arg3, T4 arg4, Action<T1, T2, T3, T4> action) =>
        Create((arg1, arg2, arg3, arg4, action), static all => all.action(all.arg1, all.arg2, all.arg3, all.arg4));
}

/// <summary>As <see cref="KXCallable"/>, for work with a result.</summary>
public static class KXExecuable
{
    public static IKXExecuable<TResult> Create<T, TResult>(T arg, Func<T, TResult> func) =>
        new FuncArgPair<T, TResult>(arg, func);

    public static IKXExecuable<TResult> Create<T1, T2, TResult>(T1 arg1, T2 arg2, Func<T1, T2, TResult> action) =>
        Create((arg1, arg2, action), static all => all.action(all.arg1, all.arg2));

    public static IKXExecuable<TResult> Create<T1, T2, T3, TResult>(T1 arg1, T2 arg2, T3 arg3, Func<T1, T2, T3, TResult> action) =>
        Create((arg1, arg2, arg3, action), static all => all.action(all.arg1, all.arg2, all.arg3));
}

/// <summary>Work bound to its arguments, to be run later, as often as needed.</summary>
public interface IKXCallable
{
    void Call();
}

/// <summary>As <see cref="IKXCallable"/>, with a result.</summary>
public interface IKXExecuable<out TResult>
{
    TResult Exec();
}

public sealed class ActionWrapper(Action action) : IKXCallable
{
    public void Call() => action();
}

public sealed class ActionArgPair<T>(T arg, Action<T> action) : IKXCallable
{
    public T Arg => arg;
    public void Call() => action(arg);
}

public sealed class FuncArgPair<T, TResult>(T arg, Func<T, TResult> func) : IKXExecuable<TResult>
{
    public T Arg => arg;
    public TResult Exec() => func(arg);
}

public sealed class WaitCallBackArgPair(object? arg, Action<object?> action) : IKXCallable
{
    public object? Arg => arg;
    public void Call() => action(arg);
}
