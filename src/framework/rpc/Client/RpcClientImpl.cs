using KXFrameWork.Rpc.Impl;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Inner;

/// <summary>
/// The client: one link at a time, the calls that wait for their reply on it, and the queues. Nothing is packed, sent or
/// waited for under its lock, so calls don't hold each other up.
/// </summary>
public sealed class RpcClientImpl : IRpcClient
{
    public const int Max_Queue_Count = 8;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcCli");
    private static readonly IKXLogger appLogger = KXLogManager.GetLogger("RpcCliApp");

    private readonly ClientAdapter.IRpcClientSimpleFactory factory;
    private readonly object? createArg;
    private readonly RpcService service;
    private readonly CallQueue[] queues = [.. Enumerable.Range(0, Max_Queue_Count).Select(static id => new CallQueue(id))];

    private ClientAdapter.IRpcClientSimple? link;

    /// <summary>By number. Who takes a call out of here has its outcome; all others come too late.</summary>
    private readonly Dictionary<int, PendingCall> pending = [];
    private int showingBusy;

    /// <summary>What callers wait for while a connect runs. Its result, the reason, ends it.</summary>
    private TaskCompletionSource<string>? connecting;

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

    public int LastCall { get; set; }

    public void Call<T>(
        CallInfoComplex ci, Action<IRpcClient, T>? callback, Action<T>? callbackB, Action<CallInfo>? errorCallback, bool bShowLoading) =>
        Send(new PendingCall<T>(this, ci, callback, callbackB, errorCallback, bShowLoading));

    public void Call(
        CallInfoComplexVoid ci, Action<IRpcClient>? callback, Action? callbackB, Action<CallInfo>? errorCallback, bool bShowLoading) =>
        Send(new PendingVoidCall(this, ci, callback, callbackB, errorCallback, bShowLoading));

    /// <summary>The values that come beside a result or an error. Null when there are none.</summary>
    public static Dictionary<string, object?>? TryUnPackExtras(ReadOnlyMemory<byte> extra, DorrinContext mc)
    {
        if (extra.IsEmpty)
            return null;
        using var stream = new SimpleMemoryStreamB(extra);
        return DirectProtoBufTools.DeSerDictObjWithTypes<string>(stream, mc, RpcServiceConfig.SerializeUseOrgPBLib);
    }

    private void Send(PendingCall call)
    {
        if (TryBegin(call) is not var (over, connection))
        {
            call.Refuse();
            return;
        }
        try
        {
            call.Start(over, connection);
        }
        catch
        {
            Take(call);
            throw;
        }
    }

    /// <summary>From now on the call has an outcome, whatever happens. Null when there is no connection.</summary>
    private (ClientAdapter.IRpcClientSimple Link, int Connection)? TryBegin(PendingCall call)
    {
        var ci = call.Info;
        (ClientAdapter.IRpcClientSimple, int) over;
        lock (SyncObj)
        {
            Mini.ThrowIfTrue(Destroyed, "应用程序编写错误：RpcClient已经被销毁");
            if (!IsConnected)
                return null;
            queues[ci.QueueId].Take(ci);
            ci.Seq = ++LastCall;
            pending.Add(ci.Seq, call);
            if (call.ShowsBusy)
            {
                showingBusy++;
                ClientContext.ShowBusy = true;
            }
            over = (link!, ConSeq);
        }
        if (logger.IsDebugEnabled)
            logger.Debug("▶: {0}", ci);
        return over;
    }

    /// <summary>Ends a call, which frees its queue. False when somebody else did before.</summary>
    internal bool TryEnd(PendingCall call, ErrorCode ec, string? ed)
    {
        if (!Take(call))
            return false;
        if (logger.IsDebugEnabled)
            logger.Debug("◀: {0} {1} {2}", call.Info, ec, ed);
        return true;
    }

    private bool Take(PendingCall call)
    {
        lock (SyncObj)
        {
            if (!pending.Remove(call.Info.Seq))
                return false;
            queues[call.Info.QueueId].Free(call.Info);
            if (call.ShowsBusy)
                ClientContext.ShowBusy = --showingBusy > 0;
        }
        call.StopTimer();
        return true;
    }

    /// <summary>Tries once. Who wants to be connected again and again has an adapter for it.</summary>
    public async Task<RpcClientStatus> Connect()
    {
        string key;
        Task<string> canceled;
        lock (SyncObj)
        {
            Mini.ThrowIfFalse(connecting is null, "上层程序编写错误：RpcClient正在连接，无法重入");
            Mini.ThrowIfTrue(Destroyed, "上层程序编写错误：RpcClient已经销毁，无法Connect");
            if (IsConnected)
                return Status;
            Status = RpcClientStatus.Connecting;
            connecting = new(TaskCreationOptions.RunContinuationsAsynchronously);
            canceled = connecting.Task;
            key = $"R{Seq}.{++ConSeq}";
        }

        ClientAdapter.IRpcClientSimple? made = null;
        Exception? failure = null;
        var ok = false;
        try
        {
            made = MakeLink(key);
            var connect = made.ConnectAsync((_, msg) => ClientContext.OnConnectionBroken(msg));
            ok = await Task.WhenAny(connect, canceled).ConfigureAwait(false) == connect && connect.GetAwaiter().GetResult().Ok;
        }
        catch (Exception e)
        {
            failure = e;
        }

        lock (SyncObj)
        {
            connecting = null;
            if (canceled.IsCompleted)
            {
                made?.Destroy(canceled.Result);
                logger.Warn("{0} [{1}] 被取消.", key, URL);
            }
            else if (ok)
            {
                link = made;
                Status = RpcClientStatus.Connected;
                logger.Info("{0} [{1}] 连接成功", key, URL);
            }
            else
            {
                made?.Destroy("连接失败");
                Status = RpcClientStatus.Disconnected;
                logger.Warn(failure, "{0} [{1}] 连接失败, 共重试{2}次.", key, URL, 0);
            }
            return Status;
        }
    }

    private ClientAdapter.IRpcClientSimple MakeLink(string key) =>
        ClientContext.RpcClientAdapterFactory?.Create(key, ClientContext, Plain, createArg, URL) ?? Plain(key, createArg);

    private ClientAdapter.IRpcClientSimple Plain(string key, object? arg) => factory.Create(key, service, arg);
}
