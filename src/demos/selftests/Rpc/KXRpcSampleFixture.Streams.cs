using KXFrameWork.Tolvar;

namespace KXFrameWork.Rpc.Sample;

public static partial class KXRpcSampleFixture
{
    private const int NotifyTimeoutMS = 500, CallsAtOnce = 8;

    /// <summary>The service counts the long calls of all its callers, so one test at a time.</summary>
    private static readonly SemaphoreSlim longCalls = new(1);

    /// <summary>Many updates from the server, and at the same time many calls to it if wanted.</summary>
    public static async Task ServerUpdateAndMultiMirror(
        Func<IRpcClient> factory, string url, string key, int total, int intervalMS, bool multiMirror)
    {
        var client = factory();
        if (await client.Connect().ConfigureAwait(false) != RpcClientStatus.Connected)
        {
            logger.Error("{0}", "连接失败: " + url);
            return;
        }
        try
        {
            await Task.WhenAll(
                ServerUpdate(client, key, total, intervalMS, null),
                multiMirror ? MultiMirror(client, total, intervalMS, null) : Task.CompletedTask).ConfigureAwait(false);
        }
        finally
        {
            client.Disconnect();
        }
    }

    public static Task ServerUpdate(Func<IRpcClient> factory, string url, string key, int total, int intervalMS) =>
        ServerUpdateAndMultiMirror(factory, url, key, total, intervalMS, false);

    public static async Task ServerUpdate(IRpcClient rpcclient, string key, int total, int intervalMS, TolvarContext? oc)
    {
        if (!TolvarDemoService.PrepareForServerUpdate(key))
        {
            logger.Error("{0}", "TolvarDemoService.PrepareForServerUpdate不可以重入 #" + key);
            return;
        }
        try
        {
            Register(oc);
            if (await rpcclient.Expect<bool>().CallAsync3(
                    Service + "StartServerUpdate", key, total, intervalMS, note: "服务端持续更新测试", tolvar: oc?.Name).ConfigureAwait(false))
                await TolvarDemoService.WaitForServerUpdateCompletedAsync(
                    key, TimeSpan.FromMilliseconds(Math.Max(5 * intervalMS, 5000))).ConfigureAwait(false);
            else
                logger.Error("AsyncDemoService.StartServerUpdate无法重入");
        }
        finally
        {
            TolvarDemoService.ResetServerUpdate(key);
        }
    }

    public static async Task MultiMirror(IRpcClient rpcclient, int total, int intervalMS, TolvarContext? oc)
    {
        Register(oc);
        logger.Success("MultiMirror开始运行");
        using var watch = ExeTimerS.Get();
        var sample = new ComplexSampleDTO { Age = 11, KVs = new() { ["xxx"] = "yyy" }, Name = "MerrowG" };
        for (var i = 0; i < total; i++)
        {
            await rpcclient.Expect<ComplexSampleDTO>().CallAsync1(Service + "Mirror", sample, note: "客户端持续调用测试", tolvar: oc?.Name).ConfigureAwait(false);
            await Task.Delay(intervalMS).ConfigureAwait(false);
        }
        logger.Success("MultiMirror结束, 耗时[{0} / {1}个]", watch.ElapsedStr, total);
    }

    /// <summary>A megabyte down, and a quarter of one up. What goes wrong is logged.</summary>
    public static async Task DoLargeBufAsync(Func<IRpcClient> factory)
    {
        try
        {
            if (await Connect(factory).ConfigureAwait(false) is not { } client)
                return;
            Check.Equal(1 << 20, (await client.Expect<byte[]>().CallAsync1(Service + "DownloadLargeBuffer", 1 << 20).ConfigureAwait(false)).Length);
            var bytes = new byte[1 << 18];
            new Random().NextBytes(bytes);
            Check.Equal(bytes.Length, await client.Expect<int>().CallAsync1(Service + "UploadLargeBuffer", bytes).ConfigureAwait(false));
            logger.Success("大Buffer参数和返回值测试通过");
            client.Disconnect();
        }
        catch (Exception e)
        {
            logger.Error(e, "测试失败");
        }
    }

    /// <summary>Calls that run side by side, each counted when it begins: do they begin in their order?</summary>
    /// <param name="shouldOrdered">Fails if they don't.</param>
    /// <returns>Whether they did, and the most that ran at once, by two counts.</returns>
    public static async Task<(bool Ordered, int MaxCurrent, int MaxCurrent1)> DoAsyncLongCall(
        IRpcClient rpcclient, bool shouldOrdered, bool silent, string? tolvar)
    {
        Register();
        await longCalls.WaitAsync().ConfigureAwait(false);
        try
        {
            // Each starts its long call at once, and asks for the count while that runs.
            var running = Enumerable.Range(0, CallsAtOnce).Select(Start).ToArray();
            var counts = await Task.WhenAll(running).ConfigureAwait(false);
            var ordered = Array.TrueForAll(counts, static one => one.Seen == one.Index + 1 && one.Own == one.Index + 1);
            Check.True(ordered || !shouldOrdered);
            var (maxCurrent, maxCurrent1) = (counts.Max(static one => one.Seen), counts.Max(static one => one.Own));
            Check.True(maxCurrent > 0);
            Check.True(maxCurrent1 > 0);
            if (!silent)
                logger.Success("DoAsyncMulti测试通过");
            return (ordered, maxCurrent, maxCurrent1);
        }
        finally
        {
            longCalls.Release();
        }

        async Task<(int Index, int Seen, int Own)> Start(int index)
        {
            var call = rpcclient.Expect<Boxed<int, int>>().CallAsync3(Service + "LongCall", "some", index, 1000, tolvar: tolvar);
            var seen = await rpcclient.Expect<int>().CallAsync0(Service + "CurrentLongCall", tolvar: tolvar).ConfigureAwait(false);
            return (index, seen, (await call.ConfigureAwait(false)).Value2);
        }
    }

    public static async Task DoAsyncLongCallOrdered(IRpcClient rpcclient)
    {
        await DoAsyncLongCall(rpcclient, true, false, null).ConfigureAwait(false);
        await DoAsyncLongCall(rpcclient, true, false, TestOC.Name).ConfigureAwait(false);
    }

    /// <summary>Against the server of the setting "Basalt.MainWebSelfTestURL".</summary>
    public static async Task DoAsyncLongCallSignalR(int delayMS, int count)
    {
        await Task.Delay(delayMS).ConfigureAwait(false);
        using var client = await RpcClientFactorySmart.ConnectAsync("signalr:" + AppConfigLoader.LoadAppConfig("Basalt.MainWebSelfTestURL")).ConfigureAwait(false);
        await Repeat(client, count).ConfigureAwait(false);
    }

    public static async Task DoAsyncLongCall(string url, int delayMS, int count)
    {
        await Task.Delay(delayMS).ConfigureAwait(false);
        using var client = await RpcClientFactorySmart.ConnectAsyncWithSmartRetry(url).ConfigureAwait(false);
        await Repeat(client, count).ConfigureAwait(false);
    }

    private static async Task Repeat(IRpcClient client, int count)
    {
        for (var i = 0; i < count; i++)
            await DoAsyncLongCallOrdered(client).ConfigureAwait(false);
    }
}
