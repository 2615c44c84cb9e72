/*
 * Finds and replaces the plain link under an RpcCliSmart. ConnectWithRetryAsync lets one connect
 * run at a time and gives its task to everyone who asks meanwhile. ConnectAndTell runs it,
 * publishes the outcome in current and then wakes the waiters. Below it, a loop goes round the
 * server's addresses until a link is up, the application gives up or this object is destroyed.
 * OnBroken starts it all again when a link fails.
 */
using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Control;

public sealed partial class RpcCliSmart
{
    // Used by whoever connects.
    private int nextLink, retries;

    /// <summary>The live link if there is one, else what comes of connecting.</summary>
    /// <param name="source">Who wants to know, for logs.</param>
    private Task<SubConnectResult> ConnectWithRetryAsync(string source)
    {
        TaskCompletionSource<SubConnectResult> result;
        lock (syncObj)
        {
            if (connecting is not null)
                return connecting;
            // When the application is quitting, even a live link is not returned, so that
            // ConnectAndTell gets to destroy it.
            if (!ApplicationEventHub.IsQuiting && (IsDestroyed || !current.Dead))
                return Task.FromResult(current);
            result = new(TaskCreationOptions.RunContinuationsAsynchronously);
            connecting = result.Task;
        }
        // Started outside the lock, since its first part runs on this thread and may call Destroy
        // and the owner's onBroken.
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
        // Both change under one lock, so a newcomer finds either the running connect or its
        // outcome. Destroy sets its flag before it takes this lock: it either finds the new link
        // in current, or the flag is seen here and the link is destroyed below.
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
        // Comes after current is set and connecting is cleared, so a waiter that asks again
        // doesn't get this finished connect.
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
            // A negative start gives each further address its own share of tries. With 3 addresses
            // and a ConnectRetryCount of 3 it starts at -6, and the tenth failure asks the
            // application; with one address it is the fourth.
            retries = -(choices.Count - 1) * props.ConnectRetryCount;
            for (var i = 0; ; i++)
            {
                // Goes round the list: with 3 addresses, i = 4 is the second one again.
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
        // Needs no lock, because only one connect runs at a time.
        var seq = nextLink++;
        var name = $"{key}.{seq}";
        logger.Info($"{name} 开始连接 [{UrlDbgOnly}] {ip}@{ipSource}");
        ClientAdapter.IRpcClientSimple? link = null;
        string? error;
        try
        {
            link = simpleFactory(name, createArg);
            var connect = link.ConnectAsync((broken, text) => OnBroken(name, broken, text));
            // WhenAny doesn't throw when the connect fails; the exception comes out at the second
            // await below and is treated like any other failed try.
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
        // Null if simpleFactory itself threw.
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
                // Waiters get this failure, but it holds no link and so counts as dead: the next
                // call starts a new connect.
                return new(false, "上层指示停止重连", null, seq);
            }
            logger.Info($"上层指示继续重试 [{UrlDbgOnly}]");
            // From here the count no longer depends on the number of addresses: the application is
            // asked again after four more failures with a ConnectRetryCount of 3.
            retries = 0;
        }
        // The count shown can be negative: -5/3 after the first failure with 3 addresses.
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
        // Must come before the next line, which starts nothing while the current link isn't dead.
        // If a connect is still running, that line only gets its task, and ConnectAndTell looks
        // for a broken link afterwards.
        link.Destroy("连接中断");
        _ = ConnectWithRetryAsync("连接中断消息");
    }
}
