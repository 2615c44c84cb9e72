namespace KXFrameWork.Rpc.Sample;

public static partial class KXRpcSampleFixture
{
    private const int CallsAtOnce = 8;

    /// <summary>The service counts the long calls of all its callers, so one test at a time.</summary>
    private static readonly SemaphoreSlim longCalls = new(1);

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
