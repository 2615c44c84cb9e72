namespace MLib;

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
