namespace KXFrameWork.Rpc;

public static partial class RpcClientEx
{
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
}
