using System.Collections.Concurrent;
using System.Net.WebSockets;
using KXFrameWork.Rpc.Impl;
using Microsoft.AspNetCore.Http.Connections.Client;
using Microsoft.AspNetCore.SignalR.Client;
using Microsoft.Extensions.DependencyInjection;

namespace KXFrameWork.Rpc.SignalR;

/// <summary>Makes clients of a hub from the server's URL, which is followed by "KXRpc" there.</summary>
public static class KXRpcBySignalRFacade
{
    public static IRpcClient Create(string url) => Create(new DummyRpcClientContext(smart: false), url);

    /// <summary>The client isn't connected yet.</summary>
    public static IRpcClient Create(IRpcClientContext clientContext, string url) =>
        KXRpcFacade.Create(clientContext, RpcClientSimpleFactory.Instance, url);

    /// <summary>Asks the sample service of a server for an echo and shows it.</summary>
    public static async Task SelfTestEcho(string url)
    {
        using var client = Create(new DummyRpcClientContext(smart: true), url);
        if (await client.Connect().ConfigureAwait(false) != RpcClientStatus.Connected)
            DefaultLogger.One.Error("连接失败");
        else
            Mini.Info(await client.Expect<string>().CallAsync1("AsyncDemoService.Echo", "HelloWorld").ConfigureAwait(false));
    }
}

/// <summary>Hold for links that are made afterwards.</summary>
public static class RpcClientBySignalROptions
{
    private static readonly TimeSpan shortestPing = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan shortestPingTimeout = TimeSpan.FromSeconds(30);

    /// <summary>Zero for no pings: then servers may drop a client that is silent. Otherwise at least 15 seconds.</summary>
    public static TimeSpan PingInterval
    {
        get;
        set => field = value <= TimeSpan.Zero ? TimeSpan.Zero : Max(value, shortestPing);
    } = KXRuntimeOptions.Has("SignalR_DisablePing", false) ? TimeSpan.Zero : shortestPing;

    /// <summary>How long a server may be silent; at least 30 seconds.</summary>
    public static TimeSpan PingTimeoutInterval { get; set => field = Max(value, shortestPingTimeout); } = shortestPingTimeout;

    /// <summary>For all that it takes to make a link, when it is set.</summary>
    public static TimeSpan ConnectTimeout { get; set; } = Timeout.InfiniteTimeSpan;

    /// <summary>For all that it takes to make a link while there is no <see cref="ConnectTimeout"/>; not for calls.</summary>
    public static TimeSpan HttpRequestTimeout { get; set; } = TimeSpan.FromSeconds(100);

    /// <summary>Opens their network connections. Nothing was said there when it returns.</summary>
    public static Func<SocketsHttpConnectionContext, CancellationToken, ValueTask<Stream>> Connect { get; set; } = KXDNSCache.Connect;

    public static void DisablePing() => PingInterval = TimeSpan.Zero;

    private static TimeSpan Max(TimeSpan one, TimeSpan other) => one > other ? one : other;
}

/// <summary>Links this library: <see cref="RpcClientFactorySmart"/> then knows URLs like "signalr:http://10.0.0.1:10005".</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class SignalRClient : AbsDynamicLinkLibraryAutoBootable<SignalRClient>
{
    public static void Link()
    {
        if (!Linked(nameof(SignalRClient), Link))
            RpcClientFactorySmart.Register(RpcClientSimple.ProtocolName, KXRpcBySignalRFacade.Create);
    }
}

/// <summary>
/// A link to a hub. Packed calls go to the hub's method "Call" and their replies are what it returns; what the server calls
/// comes as "Notify" and has no reply.
/// </summary>
public sealed class RpcClientSimple : ClientAdapter.IRpcClientSimple
{
    internal const string ProtocolName = "signalr";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("SignalR");

    /// <summary>Long enough for a link without pings.</summary>
    private static readonly TimeSpan never = TimeSpan.FromDays(365);

    private readonly string key;
    private readonly HubConnection hub;
    private readonly InterlockedFlag aborted = new();
    private readonly InterlockedFlag destroyed = new();
    private readonly CancellationTokenSource closing = new();

    /// <summary>What the network connections of this link end in.</summary>
    private readonly ConcurrentBag<Stream> sockets = [];

    public RpcClientSimple(string key, IRpcService service, string? url)
    {
        this.key = key;
        UrlDbgOnly = url is [.., '/' or '\\'] ? url : url + "/";
        hub = new HubConnectionBuilder().WithUrl(UrlDbgOnly + "KXRpc", Configure).AddMessagePackProtocol().Build();
        hub.HandshakeTimeout = TimeSpan.FromSeconds(60);
        hub.ServerTimeout = RpcClientBySignalROptions.PingTimeoutInterval;
        hub.KeepAliveInterval = RpcClientBySignalROptions.PingInterval;
        if (hub.KeepAliveInterval == TimeSpan.Zero)
        {
            hub.KeepAliveInterval = never;
            logger.Warn("当前RPCBySignalR没有Ping: [" + UrlDbgOnly + "]");
        }
        var receiver = (ICanOnCall)service;
        hub.On<byte[]>("Notify", call =>
        {
            if (!IsDestroyed)
                Run(receiver, call).CatchAndLog(logger);
        });
    }

    public string Protocol => ProtocolName;
    public bool IsDestroyed => destroyed.Value;
    public string UrlDbgOnly { get; }
    public int Seq { get; } = SeqHelper<RpcClientSimple>.NextSeq;

    public async Task<(bool Ok, string? Error)> ConnectAsync(Action<ClientAdapter.IRpcClientSimple, string?> onConnectionBroken)
    {
        // Whoever comes first, the start or the end.
        var up = new TaskCompletionSource<(bool, string?)>();
        hub.Closed += e =>
        {
            Ended(e, up, onConnectionBroken);
            return Task.CompletedTask;
        };
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(closing.Token);
        // A server may take the connection and then say nothing.
        patience.CancelAfter(RpcClientBySignalROptions.ConnectTimeout is { Ticks: > 0 } limit ? limit : RpcClientBySignalROptions.HttpRequestTimeout);
        try
        {
            await hub.StartAsync(patience.Token).ConfigureAwait(false);
            logger.Success("{0} H#{1} Connected [{2}]", key, Seq, UrlDbgOnly);
            up.TrySetResult((true, null));
        }
        catch (Exception e)
        {
            Ended(e, up, onConnectionBroken);
        }
        return await up.Task.ConfigureAwait(false);
    }

    public void Call(
        CallInfo ciDebugOnly, KXPooledMemStream input, bool disposeMSAfterUse, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        var sent = disposeMSAfterUse ? input : null;
        if (!IsDestroyed && hub.State == HubConnectionState.Connected)
        {
            Invoke(input.ToMemory(), sent, callBack, errorCallback).CatchAndLog(logger);
            return;
        }
        sent?.Dispose();
        errorCallback(ErrorCode.NotConnected, null, default);
    }

    public void Destroy(string reason)
    {
        if (!destroyed.TrySetFlag())
            return;
        logger.Info(key + " Destroy(" + reason + ")");
        closing.Cancel();
        hub.DisposeAsync().AsTask().CatchAndLog(logger);
    }

    public void AbortFromLowest(string reason)
    {
        if (!aborted.TrySetFlag())
            return;
        logger.Warn("连接被强行终止：原因[" + reason + "]");
        foreach (var socket in sockets)
            socket.Dispose();
    }

    private static async Task Run(ICanOnCall receiver, byte[] call)
    {
        var answer = await receiver.OnCallAsync(call).ConfigureAwait(false);
        answer.Result.Return();
        answer.Extras.Return();
    }

    /// <param name="sent">Is disposed when the call has been sent. It holds the bytes.</param>
    private async Task Invoke(
        ReadOnlyMemory<byte> call, KXPooledMemStream? sent, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        byte[] reply;
        try
        {
            reply = await hub.InvokeCoreAsync<byte[]>("Call", [call]).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            sent?.Dispose();
            errorCallback(ErrorCode.NotConnected, e.ToString(), default);
            return;
        }
        sent?.Dispose();
        try
        {
            Utils.ProcessServerReturnBytes(reply, errorCallback, callBack);
        }
        catch (Exception e)
        {
            errorCallback(ErrorCode.ProtocolException, e.ToString(), default);
        }
    }

    private void Ended(
        Exception? e, TaskCompletionSource<(bool, string?)> up, Action<ClientAdapter.IRpcClientSimple, string?> onConnectionBroken)
    {
        var wanted = IsDestroyed;
        var text = e?.Message ?? "HUB连接关闭";
        // Whoever was told goodbye may be gone before it has answered.
        if (e is null || wanted)
            logger.Info("{0} H#{1} Closed [{2}]", key, Seq, UrlDbgOnly);
        else
            logger.Error("{0} H#{1} Error Closed [{2}]", key, Seq, text);
        Destroy(e is null ? text : "HUB连接出错");
        if (!up.TrySetResult((false, text)) && !wanted)
            onConnectionBroken(this, text);
    }

    private void Configure(HttpConnectionOptions options)
    {
        var handler = new SocketsHttpHandler
        {
            ConnectCallback = async (context, cancel) =>
            {
                var socket = await RpcClientBySignalROptions.Connect(context, cancel).ConfigureAwait(false);
                sockets.Add(socket);
                return socket;
            },
            ConnectTimeout = RpcClientBySignalROptions.ConnectTimeout,
            CookieContainer = options.Cookies,
            MaxAutomaticRedirections = 100,
        };
        HttpHandlers.Prepare(handler);
        options.HttpMessageHandlerFactory = _ => handler;
        options.WebSocketFactory = async (context, cancel) =>
        {
            var socket = new ClientWebSocket();
            foreach (var (name, value) in context.Options.Headers)
                socket.Options.SetRequestHeader(name, value);
            await socket.ConnectAsync(context.Uri, new HttpMessageInvoker(handler, disposeHandler: false), cancel).ConfigureAwait(false);
            return socket;
        };
    }
}

/// <summary>Makes links to hubs, whose create argument is the server's URL.</summary>
public sealed class RpcClientSimpleFactory
    : SingletonI<RpcClientSimpleFactory, ClientAdapter.IRpcClientSimpleFactory>, ClientAdapter.IRpcClientSimpleFactory
{
    public string Protocol => RpcClientSimple.ProtocolName;

    public ClientAdapter.IRpcClientSimple Create(string key, IRpcService service, object? arg) =>
        new RpcClientSimple(key, service, ParseUrl(arg));

    public string? ParseUrl(object? arg) => arg as string;
}
