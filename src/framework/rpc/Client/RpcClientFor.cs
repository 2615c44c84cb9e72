namespace KXFrameWork.Rpc;

/// <summary>Calls that bring a TRet: with that said, the compiler finds the types of the arguments.</summary>
public readonly struct RpcClientFor<TRet>(IRpcClient client)
{
    public Task<TRet> CallAsync0(
        string method, CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        client.CallAsync0<TRet>(method, ca, bShowLoading, note, members, tolvar);

    public Task<TRet> CallAsync1<T0>(
        string method, T0 arg0, CallDetail ca = default, bool bShowLoading = false, string? note = null, object[]? members = null,
        string? tolvar = null) =>
        client.CallAsync1<T0, TRet>(method, arg0, ca, bShowLoading, note, members, tolvar);

    public Task<TRet> CallAsync2<T0, T1>(
        string method, T0 arg0, T1 arg1, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        client.CallAsync2<T0, T1, TRet>(method, arg0, arg1, ca, bShowLoading, note, members, tolvar);

    public Task<TRet> CallAsync3<T0, T1, T2>(
        string method, T0 arg0, T1 arg1, T2 arg2, CallDetail ca = default, bool bShowLoading = false, string? note = null,
        object[]? members = null, string? tolvar = null) =>
        client.CallAsync3<T0, T1, T2, TRet>(method, arg0, arg1, arg2, ca, bShowLoading, note, members, tolvar);

    public Task<TRet> CallAsync4<T0, T1, T2, T3>(
        string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        client.CallAsync4<T0, T1, T2, T3, TRet>(method, arg0, arg1, arg2, arg3, ca, bShowLoading, note, members, tolvar);

    public Task<TRet> CallAsync5<T0, T1, T2, T3, T4>(
        string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, CallDetail ca = default, bool bShowLoading = false,
        string? note = null, object[]? members = null, string? tolvar = null) =>
        client.CallAsync5<T0, T1, T2, T3, T4, TRet>(method, arg0, arg1, arg2, arg3, arg4, ca, bShowLoading, note, members, tolvar);

    public Task<(TRet Result, CallInfo? Failed)> CallAsyncE0(
        string method, CallDetail ca = default, bool bShowLoading = false, string? memo = null, params object[]? members) =>
        client.CallAsyncE0<TRet>(method, ca, bShowLoading, memo, members);

    public Task<(TRet Result, CallInfo? Failed)> CallAsyncE1<T0>(
        string method, T0 arg0, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        params object[]? members) =>
        client.CallAsyncE1<T0, TRet>(method, arg0, ca, bShowLoading, memo, members);

    public Task<(TRet Result, CallInfo? Failed)> CallAsyncE2<T0, T1>(
        string method, T0 arg0, T1 arg1, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        params object[]? members) =>
        client.CallAsyncE2<T0, T1, TRet>(method, arg0, arg1, ca, bShowLoading, memo, members);

    public Task<(TRet Result, CallInfo? Failed)> CallAsyncE3<T0, T1, T2>(
        string method, T0 arg0, T1 arg1, T2 arg2, CallDetail ca = default, bool bShowLoading = false, string? memo = null,
        params object[]? members) =>
        client.CallAsyncE3<T0, T1, T2, TRet>(method, arg0, arg1, arg2, ca, bShowLoading, memo, members);

    public Task<(TRet Result, CallInfo? Failed)> CallAsyncE4<T0, T1, T2, T3>(
        string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, CallDetail ca = default, bool bShowLoading = false,
        string? memo = null, params object[]? members) =>
        client.CallAsyncE4<T0, T1, T2, T3, TRet>(method, arg0, arg1, arg2, arg3, ca, bShowLoading, memo, members);

    public Task<(TRet Result, CallInfo? Failed)> CallAsyncE5<T0, T1, T2, T3, T4>(
        string method, T0 arg0, T1 arg1, T2 arg2, T3 arg3, T4 arg4, CallDetail ca = default, bool bShowLoading = false,
        string? memo = null, params object[]? members) =>
        client.CallAsyncE5<T0, T1, T2, T3, T4, TRet>(method, arg0, arg1, arg2, arg3, arg4, ca, bShowLoading, memo, members);
}
