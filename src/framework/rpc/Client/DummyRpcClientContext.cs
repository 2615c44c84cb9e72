using KXFrameWork.Rpc.Control;
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Rpc;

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
