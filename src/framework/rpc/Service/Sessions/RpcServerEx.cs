namespace KXFrameWork.Rpc;

/// <summary>Calls methods of one client from its server. What it answers is lost.</summary>
public static class RpcServerEx
{
    public static Task NotifyAsync<T0>(
        this RpcServerSession session, string method, T0 input, string? memo = null, params object[] members) =>
        Notify(session, method, [typeof(T0)], [input], memo, members);

    public static Task NotifyAsync2<T0, T1>(
        this RpcServerSession session, string method, T0 arg1, T1 arg2, string? memo = null, params object[] members) =>
        Notify(session, method, [typeof(T0), typeof(T1)], [arg1, arg2], memo, members);

    public static Task NotifyAsync3<T0, T1, T2>(
        this RpcServerSession session, string method, T0 arg1, T1 arg2, T2 arg3, string? memo = null, params object[] members) =>
        Notify(session, method, [typeof(T0), typeof(T1), typeof(T2)], [arg1, arg2, arg3], memo, members);

    public static Task NotifyAsync4<T0, T1, T2, T3>(
        this RpcServerSession session, string method, T0 arg1, T1 arg2, T2 arg3, T3 arg4, string? memo = null, params object[] members) =>
        Notify(session, method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3)], [arg1, arg2, arg3, arg4], memo, members);

    public static Task NotifyAsync5<T0, T1, T2, T3, T4>(
        this RpcServerSession session, string method, T0 arg1, T1 arg2, T2 arg3, T3 arg4, T4 arg5, string? memo = null, params object[] members) =>
        Notify(session, method, [typeof(T0), typeof(T1), typeof(T2), typeof(T3), typeof(T4)], [arg1, arg2, arg3, arg4, arg5], memo, members);

    /// <summary>Sends an object as it is, or as the argument of a method that all clients have.</summary>
    public static Task PushDownAsync<T>(this RpcServerSession session, T obj) where T : notnull =>
        session.ObjectPusherAsync is { } push
            ? push(session.ProtocolState, obj)
            : session.NotifyAsync("OnObjPushedFromServer", obj);

    private static Task Notify(
        RpcServerSession session, string method, Type[] types, object?[] args, string? memo, object[] members) =>
        session.NotifyAsync(new() { Method = method, Seq = -1, Note = memo, TypeArgs = types, Args = args, Members = members });
}
