namespace KXFrameWork.Rpc;

/// <summary>One connected client, as its server sees it.</summary>
public class RpcServerSession : IRpcContext, IRpcServerContext
{
    /// <summary>The transport's object for the connection.</summary>
    public object? ProtocolState { get; set; }

    public object? AppState { get; set; }
    public string? UserNameDbgOnly { get; set; }
    public required IRpcPusher RpcPusher { get; init; }

    /// <summary>Sends an object that isn't a call, if the transport can: it gets <see cref="ProtocolState"/> and the object.</summary>
    public Func<object?, object, Task>? ObjectPusherAsync { get; set; }

    public string? Carrier { get; set; }
    public string? RemoteIpDbgOnly { get; set; }
    public Func<IEnumerable<object>?>? ExtraMembersFunc { get; set; }

    /// <summary>Cuts the connection as a broken network would: a client that is patient comes back and asks again what wasn't answered. Null where the transport can't.</summary>
    public Action? Abort { get; init; }

    public bool Disconnected { get; private set; }

    public IEnumerable<object>? ExtraMembers => ExtraMembersFunc?.Invoke();

    /// <summary>The connection has ended. Gets the reason, too.</summary>
    public event Action<RpcServerSession, string>? EvtDisconnect;

    /// <summary>Null while there is no state; one of another type is an invalid cast.</summary>
    public T? AppStateAs<T>() where T : class => (T?)AppState;

    /// <summary>As <see cref="AppStateAs"/>, but null for what a reloaded plug-in left: a type of the same name.</summary>
    public T? SafeAppStateAs<T>() where T : class =>
        AppState is not T && AppState?.GetType().FullName == typeof(T).FullName ? null : AppStateAs<T>();

    /// <summary>Calls a method of the client. The transport decides what happens after the end of the connection.</summary>
    public Task NotifyAsync(CallInfoComplexVoid ci)
    {
        using var extras = ((System.Collections.IEnumerable?)ExtraMembers).ToPooledList("NotifyAsync");
        return RpcPusher.NotifyAsync(ProtocolState, ci, extras.AsMemory());
    }

    public void InvokeDisconnected(string reason)
    {
        Disconnected = true;
        EvtDisconnect?.Invoke(this, reason);
    }
}

/// <summary>A caller without a connection, as over HTTP.</summary>
public class StatelessRPCServerSession : IRpcContext, IRpcServerContext
{
    public string? UserNameDbgOnly { get; set; }
    public object? AppState { get; set; }
    public IEnumerable<object>? ExtraMembers { get; set; }
    public string? Carrier { get; set; }
    public string? RemoteIpDbgOnly { get; set; }
}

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

/// <summary>One call of a client. A service that has it injected learns when the call was answered or has failed, and gives back what it held.</summary>
public sealed class RpcCallScope : IDisposable
{
    public event Action? Ended;

    public void Dispose() => Ended?.Invoke();
}

/// <summary>Sends calls from a server to a client. Nobody waits for their results.</summary>
public interface IRpcPusher
{
    /// <param name="protocolState">The transport's object for the connection.</param>
    /// <param name="extraMembers">Travel with the call. They may change once the method has returned.</param>
    Task NotifyAsync(object? protocolState, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers);
}

/// <summary>Pushes to a receiver in the same process.</summary>
public sealed class RpcPusherByOnCall(ICanOnCall oncall) : IRpcPusher
{
    public async Task NotifyAsync(object? protocolState, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers)
    {
        var answer = await oncall.OnCall(ci, extraMembers).ConfigureAwait(false);
        answer.Result.Return();
        answer.Extras.Return();
    }
}
