using System.Diagnostics;
using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Control;

/// <summary>
/// A link that mends itself. Plain links come and go below it: it tries all addresses of the server, again and again, and
/// sends a call once more whose link broke. So a server may get a call twice.
/// </summary>
public sealed partial class RpcCliSmart(
    string key, IRpcClientContext clientContext, ClientAdapter.CreateSimpleDelegate simpleFactory, object? simpleCreateArg,
    string? urlDbgOnly, RpcCliAdapterSimpleRetryProps props) : ClientAdapter.IRpcClientSimple
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcCliSmart");

    private readonly string key = key;
    private readonly RpcCliAdapterSimpleRetryProps props = props;
    private readonly InterlockedFlag connectCalled = new();
    private readonly InterlockedFlag destroyed = new();

    /// <summary>Ends every wait.</summary>
    private readonly TaskCompletionSource destroying = new(TaskCreationOptions.RunContinuationsAsynchronously);

    private readonly Lock syncObj = new();

    /// <summary>The connect that runs. Others wait for what comes of it, and that is theirs too, be it a failure.</summary>
    private Task<SubConnectResult>? connecting;

    private volatile SubConnectResult current = SubConnectResult.None;
    private Action<ClientAdapter.IRpcClientSimple, string?>? onBroken;

    public string? Protocol => current.Simple?.Protocol;
    public bool IsDestroyed => destroyed.Value;
    public string UrlDbgOnly { get; } = "Smart(" + urlDbgOnly + ")";
    public int Seq { get; } = SeqHelper<RpcCliSmart>.NextSeq;

    public async Task<(bool Ok, string? Error)> ConnectAsync(Action<ClientAdapter.IRpcClientSimple, string?> onConnectionBroken)
    {
        if (!connectCalled.TrySetFlag())
            throw new MWCodeBugException("MW程序编写错误，ConnectAsync重入");
        onBroken = onConnectionBroken;
        var result = await ConnectWithRetryAsync("显式连接").ConfigureAwait(false);
        return (result.Success, result.ErrorMsg);
    }

    public void Call(
        CallInfo ciDebugOnly, KXPooledMemStream input, bool disposeMSAfterUse, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback) =>
        new Sending(this, ciDebugOnly, input, disposeMSAfterUse, callBack, errorCallback).Send();

    /// <summary>Cuts the plain link that there is now, if there is one. Another one takes its place.</summary>
    public void AbortFromLowest(string reason) => current.Simple?.AbortFromLowest(reason);

    /// <summary>
    /// A link that came up since the call began has done nothing wrong yet: the calls whose time ran out on the one before would
    /// cut it again and again.
    /// </summary>
    public void CallTimedOut(TimeSpan patience)
    {
        if (current is { Simple: { } link, Since: var since } && Stopwatch.GetElapsedTime(since) >= patience)
            link.CallTimedOut(patience);
    }

    public void Destroy(string reason)
    {
        if (!destroyed.TrySetFlag())
            return;
        destroying.SetResult();
        SubConnectResult last;
        lock (syncObj)
            (last, current) = (current, SubConnectResult.Destroyed);
        logger.Info(key + " Destroy(" + reason + ").");
        if (last.Simple is { } link)
            Task.Run(() => link.Destroy(reason)).CatchAndLog(logger);
    }

    /// <summary>The plain link below, or why there is none.</summary>
    public sealed record SubConnectResult(bool Success, string? ErrorMsg, ClientAdapter.IRpcClientSimple? Simple, int Seq)
    {
        /// <summary>When it came up, as a <see cref="Stopwatch"/> tells it.</summary>
        public long Since { get; } = Stopwatch.GetTimestamp();

        public static readonly SubConnectResult None = new(false, null, null, -1);
        public static readonly SubConnectResult Destroyed = new(false, "连接已经销毁", null, -1);

        public bool Dead => Simple is null or { IsDestroyed: true };
        public bool SimpleDestroyed => Simple is { IsDestroyed: true };
    }
}
