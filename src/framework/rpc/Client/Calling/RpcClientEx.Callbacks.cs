namespace KXFrameWork.Rpc;

public static partial class RpcClientEx
{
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
