using System.Diagnostics;
using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Control;

/// <summary>
/// A link that mends itself. Plain links come and go below it: it tries all addresses of the server, again and again, and
/// sends a call once more whose link broke. So a server may get a call twice.
/// </summary>
public sealed class RpcCliSmart(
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

    // Used by whoever connects.
    private int nextLink, retries;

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

    /// <summary>The live link if there is one, else what comes of connecting.</summary>
    /// <param name="source">Who wants to know, for logs.</param>
    private Task<SubConnectResult> ConnectWithRetryAsync(string source)
    {
        TaskCompletionSource<SubConnectResult> result;
        lock (syncObj)
        {
            if (connecting is not null)
                return connecting;
            if (!ApplicationEventHub.IsQuiting && (IsDestroyed || !current.Dead))
                return Task.FromResult(current);
            result = new(TaskCreationOptions.RunContinuationsAsynchronously);
            connecting = result.Task;
        }
        ConnectAndTell(source, result).CatchAndLogFatal("MW程序编写错误：ConnectWithRetryAsync不应该有异常");
        return result.Task;
    }

    private async Task ConnectAndTell(string source, TaskCompletionSource<SubConnectResult> result)
    {
        var made = SubConnectResult.Destroyed;
        if (ApplicationEventHub.IsQuiting)
        {
            if (!IsDestroyed)
            {
                Destroy("应用退出");
                onBroken?.Invoke(this, "应用退出");
            }
        }
        else
        {
            if (current.SimpleDestroyed)
                logger.Warn("{0}.{1}连接断开，开始重连 by[{2}]", key, current.Seq, source);
            made = await ConnectWithRetryAsyncInner().ConfigureAwait(false);
        }
        lock (syncObj)
        {
            connecting = null;
            if (!IsDestroyed)
                current = made;
        }
        if (IsDestroyed)
        {
            made.Simple?.Destroy("宿主被销毁");
            made = SubConnectResult.Destroyed;
        }
        result.SetResult(made);
        // It may have broken before anybody could know that there is a new one to mend.
        if (made.SimpleDestroyed)
            _ = ConnectWithRetryAsync("连接中断消息");
        else if (!made.Success && !IsDestroyed)
            KXPingHelper.CheckNetStatusExInPool(logger, AppConfigLoader.SafeLoadAppConfig("NetChecker.PublicHost", "example.com"));
    }

    private async Task<SubConnectResult> ConnectWithRetryAsyncInner()
    {
        try
        {
            var choices = await Task.Run(() => RpcClientFactorySmart.TryResolveDNS(simpleCreateArg, logger)).ConfigureAwait(false);
            retries = -(choices.Count - 1) * props.ConnectRetryCount;
            for (var i = 0; ; i++)
            {
                var (source, address, createArg) = choices[i % choices.Count];
                if (await ConnectOnceAsync(source, address, createArg).ConfigureAwait(false) is { } end)
                    return end;
            }
        }
        catch (Exception e)
        {
            logger.Fatal(e, "MW程序编写错误，ConnectOnceAsync异常");
            return new(false, "MWBUG连接异常", null, -1);
        }
    }

    /// <returns>Null when the next address has its turn.</returns>
    private async Task<SubConnectResult?> ConnectOnceAsync(string? ipSource, string? ip, object? createArg)
    {
        var seq = nextLink++;
        var name = $"{key}.{seq}";
        logger.Info($"{name} 开始连接 [{UrlDbgOnly}] {ip}@{ipSource}");
        ClientAdapter.IRpcClientSimple? link = null;
        string? error;
        try
        {
            link = simpleFactory(name, createArg);
            var connect = link.ConnectAsync((broken, text) => OnBroken(name, broken, text));
            if (!await EndsInTime(connect).ConfigureAwait(false))
            {
                logger.Error($"{name} 连接过程中被销毁 [{UrlDbgOnly}].");
                link.Destroy("宿主被销毁");
                return SubConnectResult.Destroyed;
            }
            (var ok, error) = await connect.ConfigureAwait(false);
            if (ok)
            {
                logger.Info($"{name} 连接成功 [{UrlDbgOnly}]");
                return new(true, null, link, seq);
            }
        }
        catch (Exception e)
        {
            error = e.Message;
        }
        link?.Destroy("连接失败");

        if (retries++ >= props.ConnectRetryCount)
        {
            logger.Warn($"{name} 连接失败 [{UrlDbgOnly}], 重试结束, 请上层指示是否继续");
            var answer = clientContext.NeedReconnectAsync(error);
            if (!await EndsInTime(answer).ConfigureAwait(false))
            {
                logger.Info($"{name} 连接失败，请求上层指示过程中被销毁。 [{UrlDbgOnly}]");
                return SubConnectResult.Destroyed;
            }
            if (!await answer.ConfigureAwait(false))
            {
                logger.Error($"{name} 连接失败 [{UrlDbgOnly}], 重试结束, 上层指示停止重试.");
                return new(false, "上层指示停止重连", null, seq);
            }
            logger.Info($"上层指示继续重试 [{UrlDbgOnly}]");
            retries = 0;
        }
        logger.Warn("{0} 连接失败 [{1}], {2}毫秒后重试[{3}/{4}]", name, UrlDbgOnly, props.ConnectRetryDalayMS, retries, props.ConnectRetryCount);
        if (await EndsInTime(Task.Delay(props.ConnectRetryDalayMS)).ConfigureAwait(false))
            return null;
        logger.Info($"{name} 连接失败，被销毁故此不重试。 [{UrlDbgOnly}]");
        return SubConnectResult.Destroyed;
    }

    /// <summary>False when this link was destroyed first.</summary>
    private async Task<bool> EndsInTime(Task work) =>
        await Task.WhenAny(work, destroying.Task).ConfigureAwait(false) == work;

    private void OnBroken(string name, ClientAdapter.IRpcClientSimple link, string? text)
    {
        if (IsDestroyed)
            return;
        logger.Warn($"{name} 连接中断 [{UrlDbgOnly}] {text}");
        link.Destroy("连接中断");
        _ = ConnectWithRetryAsync("连接中断消息");
    }

    /// <summary>A call that is sent until it gets an answer, or has been sent often enough.</summary>
    private sealed class Sending(
        RpcCliSmart smart, CallInfo ci, KXPooledMemStream input, bool disposeInput, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        private ClientAdapter.IRpcClientSimple? over;
        private int retries;

        public void Send()
        {
            if (smart.current is { Success: true, Dead: false } link && !ApplicationEventHub.IsQuiting)
                Send(link.Simple!);
            else
                SendWhenConnected().CatchAndLogFatal("MW程序编写错误, CallInnerAsync异常");
        }

        private async Task SendWhenConnected()
        {
            SubConnectResult link;
            try
            {
                link = await smart.ConnectWithRetryAsync(retries == 0 ? "调用" : "调用中断").ConfigureAwait(false);
            }
            catch (Exception e)
            {
                logger.Fatal(e, "MW程序编写错误, CallInnerAsync异常");
                End(ErrorCode.KXGeneralError_Bug, e.ToString(), default);
                return;
            }
            if (link.Success)
            {
                Send(link.Simple!);
                return;
            }
            if (smart.IsDestroyed)
                logger.Info("{0} {1} 连接已经销毁, 直接返回失败.", smart.key, ci);
            else
                logger.Error("{0} {1} 连接过程失败, 直接返回失败.", smart.key, ci);
            End(ErrorCode.NotConnected, link.ErrorMsg, default);
        }

        private void Send(ClientAdapter.IRpcClientSimple link)
        {
            over = link;
            try
            {
                link.Call(ci, input, disposeMSAfterUse: false, Reply, Fail);
            }
            catch (Exception e)
            {
                logger.Fatal(e, "MW程序编写错误, CallInnerAsync异常");
                End(ErrorCode.KXGeneralError_Bug, e.ToString(), default);
            }
        }

        private void Reply(ReadOnlyMemory<byte> data, ReadOnlyMemory<byte> extras)
        {
            DisposeInput();
            callBack(data, extras);
        }

        private void Fail(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer)
        {
            var most = smart.props.CallRetryCount;
            if (ec == ErrorCode.NotConnected && !isAnswer)
            {
                over!.Destroy("连接中断");
                if (retries++ <= most)
                {
                    // Whoever has logged out waits for no answer.
                    if (!smart.IsDestroyed)
                        logger.Warn("{0} {1} 连接断开 准备重试... [{2}/{3}]", smart.key, ci, retries, most);
                    Send();
                    return;
                }
                logger.Error("{0} {1} 连接断开, 不再重试[{2}/{3}]", smart.key, ci, retries, most);
            }
            else
                logger.Error("{0} {1} 失败, 无法重试 [{2}]{3}", smart.key, ci, ec, ed);
            End(ec, ed, extras, isAnswer);
        }

        private void End(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer = false)
        {
            DisposeInput();
            errorCallback(ec, ed, extras, isAnswer);
        }

        private void DisposeInput()
        {
            if (disposeInput)
                input.Dispose();
        }
    }
}

/// <summary>Gives a client links that mend themselves.</summary>
public class RpcCliAdapterFactory_SimpleRetry(RpcCliAdapterSimpleRetryProps props) : ClientAdapter.IRpcClientAdapterFactory
{
    public ClientAdapter.IRpcClientSimple Create(
        string key, IRpcClientContext clientContext, ClientAdapter.CreateSimpleDelegate simpleFactory, object? simpleCreateArg,
        string? urlDbgOnly) =>
        new RpcCliSmart(key, clientContext, simpleFactory, simpleCreateArg, urlDbgOnly, props);
}

/// <summary>How stubborn a <see cref="RpcCliSmart"/> is.</summary>
public class RpcCliAdapterSimpleRetryProps
{
    /// <summary>A call whose link broke is sent again once more than this.</summary>
    public int CallRetryCount { get; set; } = 3;

    /// <summary>For each address of the server, before the application is asked whether to go on.</summary>
    public int ConnectRetryCount { get; set; } = 3;

    /// <summary>Between two tries to connect, in milliseconds.</summary>
    public int ConnectRetryDalayMS { get; set; } = 1000;
}
