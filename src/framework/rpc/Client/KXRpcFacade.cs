using KXFrameWork.Component;
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.Inner;

namespace KXFrameWork.Rpc;

/// <summary>Makes clients over any kind of link, and holds what is the same for all clients.</summary>
public static partial class KXRpcFacade
{
    /// <summary>A lock that nobody has to wait for.</summary>
    public static readonly Task<IDisposable> AlwaysReady = Task.FromResult<IDisposable>(DisposeHelper.Create(null));

    // Where callbacks can run.

    public static readonly Action<Action> ThreadPoolActionRunner = static action => KXThreadPool.QueueAction(nameof(KXRpcFacade), action);
    public static readonly Action<Action> CurrentThreadActionRunner = static action => action();
    public static readonly Action<Action> MainThreadActionRunner = MT.RunOrPostNoWait;

    /// <summary>For contexts that have none of their own. Null is the thread pool.</summary>
    public static Action<Action>? DefaultActionRunner { get; set; } = CurrentThreadActionRunner;

    /// <summary>Makes all queues like queue 0, which takes any number of calls at once.</summary>
    public static bool DisableQueueFeature { get; set; }

    /// <summary>The client isn't connected yet.</summary>
    public static IRpcClient Create(
        IRpcClientContext clientContext, ClientAdapter.IRpcClientSimpleFactory simpleFactory, object? simpleCreateArg) =>
        new RpcClientImpl(clientContext, simpleFactory, simpleCreateArg);
}
