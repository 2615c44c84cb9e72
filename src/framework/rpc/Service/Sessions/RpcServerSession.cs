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
