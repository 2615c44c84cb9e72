using KXFrameWork.Rpc.Control;
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Rpc;

/// <summary>What one side of a connection knows of it: the client of its server, or a server's session of one client.</summary>
public interface IRpcContext
{
    /// <summary>For lines of logs.</summary>
    string? UserNameDbgOnly { get; set; }

    /// <summary>The application's own.</summary>
    object? AppState { get; set; }

    /// <summary>Travel with every call that goes out, beside its arguments.</summary>
    IEnumerable<object>? ExtraMembers { get; }

    /// <summary>How the connection is called in logs.</summary>
    string? Carrier { get; }
}

/// <summary>The application's side of a client.</summary>
public interface IRpcClientContext : IRpcContext
{
    /// <summary>
    /// How long a call may be without an answer before its link is aborted. Then it fails, or goes out again on another link
    /// if the client has such an adapter. Null waits for ever.
    /// </summary>
    TimeSpan? DefaultCallTimedOut { get; set; }

    /// <summary>Whether a call waits for its queue. Otherwise a busy queue is a programming error.</summary>
    bool WaitWhenQueueBusyAsync { get; }

    /// <summary>The client sets it while calls run that asked for it.</summary>
    bool ShowBusy { get; set; }

    /// <summary>Null makes a plain link, which doesn't come back when it breaks.</summary>
    ClientAdapter.IRpcClientAdapterFactory? RpcClientAdapterFactory { get; }

    /// <summary>Finds the types of the values that come beside results.</summary>
    DorrinContext TheDorrinContext { get; }

    /// <summary>Where callbacks run. Null is <see cref="KXRpcFacade.DefaultActionRunner"/>.</summary>
    Action<Action>? ActionRunner { get; set; }

    /// <summary>A call has failed. If the second value is true, it succeeds with the other two instead.</summary>
    (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo);

    /// <summary>The values that came beside a result, before the caller gets it.</summary>
    void OnExtraReturn(CallInfo ci, Dictionary<string, object?> extras);

    /// <summary>The link is gone and nobody mends it.</summary>
    void OnConnectionBroken(string? msg);

    /// <summary>Connecting has failed several times: whether to go on.</summary>
    Task<bool> NeedReconnectAsync(string? msg);
}

/// <summary>A context for tests and samples: it lets every error through and never asks for another try.</summary>
public class DummyRpcClientContext(bool smart, RpcCliAdapterSimpleRetryProps? pros = null) : IRpcClientContext
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("DummyContext");

    public string? UserNameDbgOnly { get; set; }
    public object? AppState { get; set; }

    public IEnumerable<object>? ExtraMembers { get; set; } =
        [new ActionExtraDemoType { Age = 96, Name = "青岚" }, new ActionExtraDemoTypeB { AgeB = 97, NameB = "行者" }];

    public string? Carrier => "Client";
    public TimeSpan? DefaultCallTimedOut { get; set; }
    public bool WaitWhenQueueBusyAsync { get; set; }
    public bool ShowBusy { get; set; }
    public DorrinContext TheDorrinContext => DorrinContext.Default;
    public Action<Action>? ActionRunner { get; set; }

    public ClientAdapter.IRpcClientAdapterFactory? RpcClientAdapterFactory { get; } =
        smart ? new RpcCliAdapterFactory_SimpleRetry(pros ?? new()) : null;

    public virtual (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo)
    {
        logger.Warn("DummyRpcClientContext：调用出错 [{0}], 忽略.", callInfo);
        return (true, false, null, null);
    }

    public virtual void OnExtraReturn(CallInfo ci, Dictionary<string, object?> extras) { }
    public virtual void OnConnectionBroken(string? msg) { }
    public virtual Task<bool> NeedReconnectAsync(string? msg) => Task.FromResult(false);
}
