namespace KXFrameWork.Rpc;

/// <summary>What a caller says of a call, and the ways to wait for its outcome.</summary>
internal sealed class OutgoingCall(
    IRpcClient cli, string method, CallDetail ca, bool bShowLoading, string? note, object[]? members, string? tolvar = null)
{
    private Type[]? types;
    private object?[]? values;

    // The types are those that the caller declares: the server looks for its method by them.

    public OutgoingCall With<T0>(T0 arg0) => With([typeof(T0)], [arg0]);

    public OutgoingCall With<T0, T1>(T0 arg0, T1 arg1) => With([typeof(T0), typeof(T1)], [arg0, arg1]);

    public OutgoingCall With<T0, T1, T2>(T0 arg0, T1 arg1, T2 arg2) =>
        With([typeof(T0), typeof(T1), typeof(T2)], [arg0, arg1, arg2]);

    public OutgoingCall With<T0, T1, T2, T3>(T0 arg0, T1 arg1, T2 arg2, T3 arg3) =>
        With([typeof(T0), typeof(T1), typeof(T2), typeof(T3)], [arg0, arg1, arg2, arg3]);

    public OutgoingCall With<T0, T1, T2, T3, T4>(T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4) =>
        With([typeof(T0), typeof(T1), typeof(T2), typeof(T3), typeof(T4)], [arg0, arg1, arg2, arg3, arg4]);

    public OutgoingCall With<T0, T1, T2, T3, T4, T5>(T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5) =>
        With([typeof(T0), typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5)], [arg0, arg1, arg2, arg3, arg4, arg5]);

    public void Start<TRet>(Action<IRpcClient, TRet>? callback, Action<TRet>? callbackB, Action<CallInfo>? errorCallback) =>
        cli.Call(Describe(new CallInfoComplex { TypeRet = typeof(TRet) }), callback, callbackB, errorCallback, bShowLoading);

    public void Start(Action<IRpcClient>? callback, Action? callbackB, Action<CallInfo>? errorCallback) =>
        cli.Call(Describe(new CallInfoComplexVoid()), callback, callbackB, errorCallback, bShowLoading);

    public Task<TRet> Result<TRet>() => InTurn<TRet>(outcome =>
        Start<TRet>(null, outcome.SetResult, ci => outcome.SetException(new RpcExceptionClient(ci))));

    public Task<(TRet Result, CallInfo? Failed)> ResultOrFailure<TRet>() => InTurn<(TRet, CallInfo?)>(outcome =>
        Start<TRet>(null, result => outcome.SetResult((result, null)), ci => outcome.SetResult((default!, ci))));

    public Task Done() => InTurn<bool>(outcome =>
        Start(null, () => outcome.SetResult(true), ci => outcome.SetException(new RpcExceptionClient(ci))));

    public Task<CallInfo?> Failure() => InTurn<CallInfo?>(outcome =>
        Start(null, () => outcome.SetResult(null), outcome.SetResult));

    private OutgoingCall With(Type[] argumentTypes, object?[] arguments)
    {
        (types, values) = (argumentTypes, arguments);
        return this;
    }

    private T Describe<T>(T ci) where T : CallInfoComplex
    {
        ci.QueueId = ca.QueueId;
        ci.QueueSeq = cli.GetQueueSeq(ca.QueueId);
        ci.Note = note;
        ci.Tolvar = tolvar;
        ci.Method = method;
        ci.TypeArgs = types;
        ci.Args = values;
        ci.Members = members;
        return ci;
    }

    /// <summary>Keeps the queue from the start of the call to its outcome.</summary>
    private async Task<T> InTurn<T>(Action<TaskCompletionSource<T>> start)
    {
        using var counted = cli.GetWaitingOrRunningTag(ca.QueueId, method);
        cli.CheckQueueBusyIf(ca, method);
        using var queue = await cli.LockQueueAsyncInner(ca.QueueId).ConfigureAwait(false);
        var outcome = new TaskCompletionSource<T>();
        start(outcome);
        return await outcome.Task.ConfigureAwait(false);
    }
}
