using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Inner;

/// <summary>
/// The client: one link at a time, the calls that wait for their reply on it, and the queues. Nothing is packed, sent or
/// waited for under its lock, so calls don't hold each other up.
/// </summary>
public sealed partial class RpcClientImpl : IRpcClient
{
    public const int Max_Queue_Count = 8;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcCli");
    private static readonly IKXLogger appLogger = KXLogManager.GetLogger("RpcCliApp");

    private readonly ClientAdapter.IRpcClientSimpleFactory factory;
    private readonly object? createArg;
    private readonly RpcService service;
    private readonly CallQueue[] queues = [.. Enumerable.Range(0, Max_Queue_Count).Select(static id => new CallQueue(id))];

    private ClientAdapter.IRpcClientSimple? link;

    public RpcClientImpl(IRpcClientContext clientContext, ClientAdapter.IRpcClientSimpleFactory simpleFactory, object? simpleCreateArg)
    {
        (ClientContext, factory, createArg) = (clientContext, simpleFactory, simpleCreateArg);
        service = new(clientContext);
        logger.Info("R{0} {1} 创建", Seq, simpleFactory.GetType().Name);
        if (PlatformAware.IsEditor)
            ApplicationEventHub.OnExit += () => Destroy("应用退出", noCallback: false);
    }

    public string Protocol => factory.Protocol;
    public string? URL => factory.ParseUrl(createArg);
    public object SyncObj { get; } = new();
    public IRpcClientContext ClientContext { get; }
    public int Seq { get; } = SeqHelper<RpcClientImpl>.NextSeq;
    public int ConSeq { get; private set; } = -1;
    public RpcClientStatus Status { get; private set; }
    public bool IsConnected => Status == RpcClientStatus.Connected;
    public bool Destroyed => Status == RpcClientStatus.Destroyed;

    public void Disconnect() => End(RpcClientStatus.Disconnected, "上层调用");

    public void Destroy(string reason, bool noCallback) => End(RpcClientStatus.Destroyed, reason);

    public void Dispose() => Destroy("自动Dispose", noCallback: false);

    public void AbortFromLowest(string reason) => link?.AbortFromLowest(reason);

    public int GetQueueSeq(int queueId) => queues[queueId].NextSeq();
    public Task<IDisposable> LockQueueAsync(int queueId) => queues[queueId].LockForGroup();
    public Task<IDisposable> LockQueueAsyncInner(int queueId) => queues[queueId].LockForCall();
    public int GetWaiting(int qid) => queues[qid].Waiting;
    public int GetMax(int qid) => queues[qid].Max;

    public IDisposable GetWaitingOrRunningTag(int qid, string method)
    {
        if (appLogger.IsDebugEnabled)
            appLogger.Debug("APP Calling [" + method + "]");
        return queues[qid].Count();
    }

    public bool IsQueueIdle(int qid, out CallInfo? ci) => (ci = queues[qid].Running) is null;

    private void End(RpcClientStatus to, string reason)
    {
        PendingCall[] cut = [];
        lock (SyncObj)
        {
            if (Destroyed)
                return;
            if (link is { } old)
            {
                link = null;
                old.Destroy(reason);
                logger.Info("R{0}.{1} {2} 断开({3}) 活动调用{4}", Seq, ConSeq, URL, reason, pending.Count);
            }
            connecting?.TrySetResult(reason);
            if (Status != RpcClientStatus.Disconnected)
                cut = [.. pending.Values];
            Status = to;
            if (Destroyed)
                logger.Info("R{0} {1} Destroy({2})", Seq, URL, reason);
        }
        foreach (var call in cut)
            call.Disconnected();
    }
}
