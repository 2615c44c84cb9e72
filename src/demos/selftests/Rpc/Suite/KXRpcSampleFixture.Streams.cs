using KXFrameWork.Tolvar;

namespace KXFrameWork.Rpc.Sample;

public static partial class KXRpcSampleFixture
{
    private const int NotifyTimeoutMS = 500;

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
}
