namespace KXFrameWork.Rpc;

public static partial class RpcClientEx
{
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
}
