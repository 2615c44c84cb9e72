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
