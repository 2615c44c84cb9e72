using KXFrameWork.Rpc.Inner;

namespace KXFrameWork.Rpc;

/// <summary>
/// Calls the methods of a server by their names: <c>await client.Expect&lt;Room&gt;().CallAsync2("Enter", "大厅", 3)</c>. The
/// types of the arguments are those that the caller declares, and the server looks for its method by them.
/// </summary>
public static class RpcClientEx
{
    public static RpcClientFor<TRet> Expect<TRet>(this IRpcClient cli) => new(cli);

    /// <summary>Throws when a queue has a call and the application hasn't said that others wait for it.</summary>
    public static void CheckQueueBusyIf(this IRpcClient cli, CallDetail ca, string method)
    {
        if (!cli.ClientContext.WaitWhenQueueBusyAsync && !KXRpcFacade.DisableQueueFeature
            && !cli.IsQueueIdle(ca.QueueId, out var running))
            throw CallQueue.Busy(running!, method);
    }

    // A failed call throws an RpcExceptionClient. The forms with an E hand out its record instead.

    public static Task<TO> CallAsync0<TO>(
        this IRpcClient cli, string method, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).Result<TO>();

    public static Task<TO> CallAsync1<TI, TO>(
        this IRpcClient cli, string method, TI input, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(input).Result<TO>();

    public static Task<TRet> CallAsync2<T0, T1, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1).Result<TRet>();

    public static Task<TRet> CallAsync3<T0, T1, T2, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2).Result<TRet>();

    public static Task<TRet> CallAsync4<T0, T1, T2, T3, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, CallDetail ca = default,
        bool bShowLoading = false, string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2, arg3).Result<TRet>();

    public static Task<TRet> CallAsync5<T0, T1, T2, T3, T4, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, CallDetail ca = default,
        bool bShowLoading = false, string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2, arg3, arg4).Result<TRet>();

    public static Task<(TO Result, CallInfo? Failed)> CallAsyncE0<TO>(
        this IRpcClient cli, string method, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members).ResultOrFailure<TO>();

    public static Task<(TO Result, CallInfo? Failed)> CallAsyncE1<TI, TO>(
        this IRpcClient cli, string method, TI input, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members).With(input).ResultOrFailure<TO>();

    public static Task<(TRet Result, CallInfo? Failed)> CallAsyncE2<T0, T1, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, CallDetail ca = default, bool bShowLoading = false,
        string? memo = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members).With(arg0, arg1).ResultOrFailure<TRet>();

    public static Task<(TRet Result, CallInfo? Failed)> CallAsyncE3<T0, T1, T2, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, CallDetail ca = default, bool bShowLoading = false,
        string? memo = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members).With(arg0, arg1, arg2).ResultOrFailure<TRet>();

    public static Task<(TRet Result, CallInfo? Failed)> CallAsyncE4<T0, T1, T2, T3, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, CallDetail ca = default,
        bool bShowLoading = false, string? memo = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members).With(arg0, arg1, arg2, arg3).ResultOrFailure<TRet>();

    public static Task<(TRet Result, CallInfo? Failed)> CallAsyncE5<T0, T1, T2, T3, T4, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, CallDetail ca = default,
        bool bShowLoading = false, string? memo = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members).With(arg0, arg1, arg2, arg3, arg4).ResultOrFailure<TRet>();

    // As those with a result. The forms with an E hand out null or the record of the failed call.

    public static void CallInner(
        this IRpcClient cli, string method, Action<IRpcClient>? callback, Action? callbackB, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? memo = null, string? tolvar = null,
        params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).Start(callback, callbackB, errorCallback);

    public static void CallInner<T0>(
        this IRpcClient cli, string method, T0 arg0, Action<IRpcClient>? callback, Action? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0).Start(callback, callbackB, errorCallback);

    public static void CallInner<T0, T1>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, Action<IRpcClient>? callback, Action? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1).Start(callback, callbackB, errorCallback);

    public static void CallInner<T0, T1, T2>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, Action<IRpcClient>? callback, Action? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1, arg2).Start(callback, callbackB, errorCallback);

    public static void CallInner<T0, T1, T2, T3>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, Action<IRpcClient>? callback, Action? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1, arg2, arg3).Start(callback, callbackB, errorCallback);

    public static void CallInner<T0, T1, T2, T3, T4>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, Action<IRpcClient>? callback,
        Action? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3, arg4).Start(callback, callbackB, errorCallback);

    public static void CallInner<T0, T1, T2, T3, T4, T5>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5, Action<IRpcClient>? callback,
        Action? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3, arg4, arg5).Start(callback, callbackB, errorCallback);

    public static void Call(
        this IRpcClient cli, string method, Action? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default,
        bool bShowLoading = false, string? memo = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).Start(null, callbackB, errorCallback);

    public static void Call<T0>(
        this IRpcClient cli, string method, T0 arg0, Action? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default,
        bool bShowLoading = false, string? memo = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).With(arg0).Start(null, callbackB, errorCallback);

    public static void Call<T0, T1>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, Action? callbackB, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? memo = null, string? tolvar = null,
        params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1).Start(null, callbackB, errorCallback);

    public static void Call<T0, T1, T2>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, Action? callbackB, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? memo = null, string? tolvar = null,
        params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1, arg2).Start(null, callbackB, errorCallback);

    public static void Call<T0, T1, T2, T3>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, Action? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1, arg2, arg3).Start(null, callbackB, errorCallback);

    public static void Call<T0, T1, T2, T3, T4>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, Action? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar)
            .With(arg0, arg1, arg2, arg3, arg4).Start(null, callbackB, errorCallback);

    public static Task CallAsync0(
        this IRpcClient cli, string method, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).Done();

    public static Task CallAsync1<T0>(
        this IRpcClient cli, string method, T0 arg0, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0).Done();

    public static Task CallAsync2<T0, T1>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1).Done();

    public static Task CallAsync3<T0, T1, T2>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2).Done();

    public static Task CallAsync4<T0, T1, T2, T3>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, CallDetail ca = default,
        bool bShowLoading = false, string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2, arg3).Done();

    public static Task CallAsync5<T0, T1, T2, T3, T4>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, CallDetail ca = default,
        bool bShowLoading = false, string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2, arg3, arg4).Done();

    public static Task CallAsync6<T0, T1, T2, T3, T4, T5>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5, CallDetail ca = default,
        bool bShowLoading = false, string? note = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(arg0, arg1, arg2, arg3, arg4, arg5).Done();

    public static Task<CallInfo?> CallAsyncE0(
        this IRpcClient cli, string method, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).Failure();

    public static Task<CallInfo?> CallAsyncE1<T0>(
        this IRpcClient cli, string method, T0 arg0, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).With(arg0).Failure();

    public static Task<CallInfo?> CallAsyncE2<T0, T1>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, CallDetail ca = default, bool bShowLoading = false,
        string? memo = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).With(arg0, arg1).Failure();

    public static Task<CallInfo?> CallAsyncE3<T0, T1, T2>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, CallDetail ca = default, bool bShowLoading = false,
        string? memo = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).With(arg0, arg1, arg2).Failure();

    public static Task<CallInfo?> CallAsyncE4<T0, T1, T2, T3>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, CallDetail ca = default,
        bool bShowLoading = false, string? memo = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).With(arg0, arg1, arg2, arg3).Failure();

    public static Task<CallInfo?> CallAsyncE5<T0, T1, T2, T3, T4>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, CallDetail ca = default,
        bool bShowLoading = false, string? memo = null, string? tolvar = null, params object[]? members) =>
        new OutgoingCall(cli, method, ca, bShowLoading, memo, members, tolvar).With(arg0, arg1, arg2, arg3, arg4).Failure();

    // The result goes to the callbacks that there are, or the record of a failed call to the last one.

    public static void CallInner0<TO>(
        this IRpcClient cli, string method, Action<IRpcClient, TO>? callback, Action<TO>? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).Start(callback, callbackB, errorCallback);

    public static void CallInner1<TI, TO>(
        this IRpcClient cli, string method, TI input, Action<IRpcClient, TO>? callback, Action<TO>? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(input).Start(callback, callbackB, errorCallback);

    public static void CallInner2<T0, T1, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, Action<IRpcClient, TRet>? callback, Action<TRet>? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1).Start(callback, callbackB, errorCallback);

    public static void CallInner3<T0, T1, T2, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, Action<IRpcClient, TRet>? callback,
        Action<TRet>? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2).Start(callback, callbackB, errorCallback);

    public static void CallInner4<T0, T1, T2, T3, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, Action<IRpcClient, TRet>? callback,
        Action<TRet>? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3).Start(callback, callbackB, errorCallback);

    public static void CallInner5<T0, T1, T2, T3, T4, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, Action<IRpcClient, TRet>? callback,
        Action<TRet>? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3, arg4).Start(callback, callbackB, errorCallback);

    public static void Call0<TO>(
        this IRpcClient cli, string method, Action<TO>? callbackB, Action<CallInfo>? errorCallback, CallDetail ca = default,
        bool bShowLoading = false, string? note = null, object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).Start(null, callbackB, errorCallback);

    public static void Call1<TI, TO>(
        this IRpcClient cli, string method, TI input, Action<TO>? callbackB, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(input).Start(null, callbackB, errorCallback);

    public static void Call2<T0, T1, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, Action<TRet>? callbackB, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1).Start(null, callbackB, errorCallback);

    public static void Call3<T0, T1, T2, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, Action<TRet>? callbackB, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2).Start(null, callbackB, errorCallback);

    public static void Call4<T0, T1, T2, T3, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, Action<TRet>? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3).Start(null, callbackB, errorCallback);

    public static void Call5<T0, T1, T2, T3, T4, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, Action<TRet>? callbackB,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3, arg4).Start(null, callbackB, errorCallback);

    public static void CallA0<TO>(
        this IRpcClient cli, string method, Action<IRpcClient, TO>? callback, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).Start(callback, null, errorCallback);

    public static void CallA1<TI, TO>(
        this IRpcClient cli, string method, TI input, Action<IRpcClient, TO>? callback, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar).With(input).Start(callback, null, errorCallback);

    public static void CallA2<T0, T1, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, Action<IRpcClient, TRet>? callback, Action<CallInfo>? errorCallback,
        CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1).Start(callback, null, errorCallback);

    public static void CallA3<T0, T1, T2, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, Action<IRpcClient, TRet>? callback,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2).Start(callback, null, errorCallback);

    public static void CallA4<T0, T1, T2, T3, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, Action<IRpcClient, TRet>? callback,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3).Start(callback, null, errorCallback);

    public static void CallA5<T0, T1, T2, T3, T4, TRet>(
        this IRpcClient cli, string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, Action<IRpcClient, TRet>? callback,
        Action<CallInfo>? errorCallback, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        new OutgoingCall(cli, method, ca, bShowLoading, note, members, tolvar)
            .With(arg0, arg1, arg2, arg3, arg4).Start(callback, null, errorCallback);
}
