using KXFrameWork.Rpc.Control;
using KXFrameWork.Rpc.Impl;
using K7Engine.Runtime.Event;
using QinglanValley;

namespace K7.ServerAPI;

/// <summary>
/// The game's side of its links to hosts. Answers, and all that comes with them, reach the game on its main thread; what goes wrong
/// becomes an event, so that the windows can tell the player.
/// </summary>
public sealed class RpcClientContext : IRpcClientContext
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger(nameof(RpcClientContext));
    private static readonly TimeSpan _defaultCallTimeOut = TimeSpan.FromSeconds(10);

    private Action<Dictionary<string, object?>>? _onExtraReturn;

    public TimeSpan? DefaultCallTimedOut { get; set; } = _defaultCallTimeOut;

    /// <summary>A window and the script that greets in it both call the host; neither may fail for it.</summary>
    public bool WaitWhenQueueBusyAsync => true;

    public bool ShowBusy { get; set; }
    public string? UserNameDbgOnly { get; set; }

    /// <summary>The host's object that owns the link. Pushes find it by this.</summary>
    public object? AppState { get; set; }

    public IEnumerable<object>? ExtraMembers { get; set; }
    public string? Carrier => null;
    public DorrinContext TheDorrinContext => DorrinContext.Default;
    public Action<Action>? ActionRunner { get; set; } = KXRpcFacade.MainThreadActionRunner;

    public ClientAdapter.IRpcClientAdapterFactory? RpcClientAdapterFactory { get; } =
        new RpcCliAdapterFactory_SimpleRetry(new() { CallRetryCount = 1, ConnectRetryCount = 3, ConnectRetryDalayMS = 1000 });

    public void SetOnExtraReturn(Action<Dictionary<string, object?>>? action) => _onExtraReturn = action;

    public void OnExtraReturn(CallInfo ci, Dictionary<string, object?> extras) => _onExtraReturn?.Invoke(extras);

    public (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo)
    {
        // Who has left, or logged in elsewhere, doesn't wait for an answer any more.
        if (!rpcClient.Destroyed)
            MT.RunOrPostNoWait(() => GameEventManager.Instance.Send(ClientEventID.OnServerCallError, callInfo));
        return (true, false, null, null);
    }

    public void OnConnectionBroken(string? msg)
    {
        _Logger.Warn("连接彻底断开[" + msg + "]");
        MT.RunOrPostNoWait(() => GameEventManager.Instance.Send(ClientEventID.OnConnectionBroken, msg ?? ""));
    }

    public Task<bool> NeedReconnectAsync(string? msg)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        void Ask() => GameEventManager.Instance.Send<string, Action<bool>>(
            ClientEventID.OnCheckNeedReconnection, msg ?? "", goOn => answer.TrySetResult(goOn));
        if (KXRuntimeOptions.Has("NeedReconnectNoMainThread"))
            Ask();
        else
            MT.RunOrPostNoWait(Ask);
        return answer.Task;
    }
}
