/*
 * Keeps one shared action client for demos, with an echo test, error handling and the context the
 * client runs in. ResetURL ends the old client and makes a new one, taking the context and error
 * handler from Container or else the demo ones. After an error the demo handler raises NetDead,
 * resets the socket, waits and resumes the queue, unless Instance has become another client
 * meanwhile. DemoScutContext passes the engine's updates and quitting on to its subscribers.
 * ResetURL has to come before RecreateInstance, which reuses its URL.
 */
using System.Reflection;
using K7Engine;
using KXFrameWork.SPojo;
using KXFrameWork.Scut;
using KXFrameWork.Scut.RPC;
using ErrorCode = KXFrameWork.Scut.ErrorCode;

namespace KXFrameWork.Component.DemoOnly;

/// <summary>The one client of the action protocol that demos share.</summary>
public static class DemoNet
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("GSOCK");
    private static int resetSeq;

    public static IActionClient? Instance { get; set; }
    /// <summary>
    /// Outlives DestroyInstance, so RecreateInstance can still connect afterwards.
    /// </summary>
    public static string? URL { get; set; }

    /// <summary>A connection that broke waits for its next try.</summary>
    public static bool NetDead { get; set; }

    public static void ResetDevOnly(string url) => ResetURL(url, "测试");

    /// <summary>The client before it ends without a word.</summary>
    public static void ResetURL(string url, string reason)
    {
        logger.Info("ResetURL #{0} [{1}] {2}.", resetSeq++, url, reason);
        // Goes first, so if making the new client throws, Instance is null and not a client for
        // the old address.
        DestroyInstance("ResetURL");
        URL = url;
        // A game has a context and an error handler of its own.
        Instance = ActionClientFactory.Create(
            url, Container.TryResolve<IActionClientContext>() ?? DemoScutContext.Instance,
            Container.TryResolve<IActionClientDefaultErrorHandler>() ?? DemoReconnectUIDefaultErrorHandler.Instance, ScutSocketOptEngineImpl.Instance);
    }

    public static void RecreateInstance(string reason)
    {
        logger.Info("重新创建Net实例，原因：[{0}].", reason);
        ResetURL(URL!, reason);
    }

    /// <summary>
    /// Without a client this does nothing, so it may be called twice.
    /// </summary>
    public static void DestroyInstance(string reason)
    {
        Instance?.Destroy(reason, noCallback: true);
        Instance = null;
    }
}

public static class DemoNetFacade
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SkyDemo");

    /// <summary>Asks a server for an echo, and says goodbye.</summary>
    public static void TestEcho(string url)
    {
        // Sets Instance, so the next line can count on it. A client that was shared before is
        // destroyed by this.
        DemoNet.ResetDevOnly(url);
        DemoNet.Instance!.CallExInQueue<ComplexSampleDTO, ComplexSampleDTO>(
            new() { KVs = new() { ["addr"] = "成都" }, Age = 22, Name = "阿青" },
            static answer =>
            {
                logger.Success("{0}", KXJsonFacade.ToJson(answer));
                // The test makes a single call, so its answer and its error both end the client.
                DemoNet.DestroyInstance("测试完成");
            },
            static (code, text) =>
            {
                logger.Error("Echo调用错误[{0}] {1}", code, text);
                DemoNet.DestroyInstance("测试完成");
            },
            "MirrorAsync", -1, true, null);
    }
}

/// <summary>Tells the log what went wrong, and leaves it at that.</summary>
public sealed class DemoRpcClientContext : DummyRpcClientContext
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("DemoRpc");

    public DemoRpcClientContext() : base(smart: false) => ExtraMembers = null;

    /// <summary>
    /// Offers no substitute value: the failure is logged, and the caller gets nothing in place of
    /// the answer.
    /// </summary>
    public override (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo)
    {
        logger.Error("{0} 调用失败，忽略", callInfo);
        return (true, false, null, null);
    }

    public override void OnConnectionBroken(string? msg) => logger.Error("连接彻底断开[{0}]", msg);
}

/// <summary>After an error the client waits, and then connects again and sends what was left.</summary>
public sealed class DemoReconnectUIDefaultErrorHandler
    : SingletonI<DemoReconnectUIDefaultErrorHandler, IActionClientDefaultErrorHandler>, IActionClientDefaultErrorHandler
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("GSOCKEH");

    /// <summary>
    /// Starts with a null client, which equals no real one, so the first error is handled.
    /// </summary>
    private (IActionClient? Client, int Socket) last = (null, -1);

    /// <summary>Until the next try.</summary>
    public static float WaitSeconds { get; set; } = 5;

    public void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo)
    {
        var what = "S#{0} M#{1} A#{2} [{3}-{4}]".f(socketSeqId, gameAction.MsgId, gameAction.ActionId, errorCode, errorInfo);
        // One broken socket can fail several actions but should start one reconnect. After an
        // error on socket 3, others on 3 or below stop here, while one on 4 or from another client
        // goes on.
        if (last.Client == ActionClient && socketSeqId <= last.Socket)
        {
            logger.Debug("{0} 错误处理：该SOCK上的错误已经处理过了，忽略。", what);
            return;
        }
        // Noted before the reset, so an error that the reset raises for the same socket would be
        // ignored.
        last = (ActionClient, socketSeqId);
        logger.Info("{0}进入缺省错误处理流程。下一帧开始显示重连界面。", what);
        DemoNet.NetDead = true;
        ActionClient.ResetSocket();
        ActionClient.Context.ShowLoading = false;
        // Not awaited, so the error callback returns while the wait goes on. CatchAndLog is there
        // because no caller would see an exception.
        Reconnect(ActionClient).CatchAndLog(logger).NoOp();
    }

    /// <summary>Another client may have taken its place meanwhile: that one is well.</summary>
    private static async Task Reconnect(IActionClient client)
    {
        await Frame.Next();
        logger.Info("{0}秒后重连", WaitSeconds);
        await Frame.Wait(WaitSeconds);
        // Lowered before the check, or it would stay up when the client has been replaced.
        DemoNet.NetDead = false;
        if (DemoNet.Instance != client)
            return;
        logger.Info("开始重连");
        // The reset precedes the resume, so queued actions don't go out on the socket that failed.
        client.ResetSocket();
        client.ResumeActionQueue();
    }
}

/// <summary>The program around the client of <see cref="DemoNet"/>.</summary>
public sealed class DemoScutContext : EngineSingleton<DemoScutContext>, IActionClientContext
{
    private const int LeastHeartBeatMS = 10_000, MostHeartBeatMS = 30_000;

    /// <summary>
    /// The interface's events below add to these two, which this class alone can raise.
    /// </summary>
    private event Action? Updated;
    private event Action? Quitting;

    event Action? IActionClientContext.OnUpdate { add => Updated += value; remove => Updated -= value; }
    event Action? IActionClientContext.OnAppQuit { add => Quitting += value; remove => Quitting -= value; }

    /// <summary>Takes the changes that a server sends, instead of <see cref="SkyPojoDemo"/>.</summary>
    public static Action<SimpleUpdateInfo>? OnSkyPojoUpdated { get; set; }

    public string GameVersion => "GameVersion";
    public string ApplicationPlatform => PlatformAware.GetCurrentTargetPlatformStr();
    [NotAuthored] public int DefaultActionTimeoutMS { get; set; } = 15_000;
    /// <summary>
    /// The setter clamps: 5000 becomes 10000, and 60000 becomes 30000. The initial value goes
    /// straight to the field, so it must itself lie within the limits.
    /// </summary>
    [NotAuthored] public int HeartBeatIntervalMS { get; set => field = Math.Clamp(value, LeastHeartBeatMS, MostHeartBeatMS); } = MostHeartBeatMS;
    public int HeartBeatTimeoutMS => 5_000;
    public Assembly ActionAssembly => typeof(IActionClient).Assembly;
    public string ActionTypeFormat => "KXFrameWork.Scut.RPC.Action{0}";

    /// <summary>Demos call servers of this machine, too.</summary>
    public bool InternetReachable => true;

    [NotAuthored] public bool ShowLoading { get; set; }
    public bool IsSynced { get; private set; }
    public DateTime Now => DateTime.Now;

    /// <summary>
    /// Keeps just the fact that a sync took place; Now goes on reading the machine's clock.
    /// </summary>
    void IActionClientContext.Sync(DateTime now) => IsSynced = true;

    public void OnObjectPushedFromServer(object obj)
    {
        // Other kinds of objects are logged as a warning and dropped.
        if (obj is SimpleUpdateInfo update)
            (OnSkyPojoUpdated ?? SkyPojoDemo.UpdateFromSvr)(update);
        else
            KXUtils.LogWarning("收到服务端发来的 PushObject [{0}]", obj);
    }

    /// <summary>
    /// The lambda reads Quitting when the program ends, so those who subscribe after loading are
    /// called too.
    /// </summary>
    protected override void OnLoad() => World.App.Quitting += () => Quitting?.Invoke();
    protected override void OnUpdate() => Updated?.Invoke();
}
