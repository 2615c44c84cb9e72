using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc;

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
