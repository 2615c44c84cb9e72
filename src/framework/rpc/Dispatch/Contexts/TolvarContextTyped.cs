namespace KXFrameWork.Common;

/// <summary>Finds runners by types that the compiler knows: those of the arguments, then that of the result.</summary>
public static class TolvarContextTyped
{
    public static ExecContextWithType<TRet>? FindRunner<TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method));

    public static ExecContextWithType<TRet>? FindRunner<T, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, T3, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2), typeof(T3)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, T3, T4, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2), typeof(T3), typeof(T4)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, T3, T4, T5, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5)));

    /// <summary>Takes a method that returns a task of the result, too.</summary>
    public static ExecContextWithType<TRet>? FindRunnerSyncOrAsync<T, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunnerSyncOrAsync(typeof(TRet), method, typeof(T)));

    private static ExecContextWithType<T>? Typed<T>(ITolvarServiceRunner? runner) => runner is null ? null : new(runner);
}
