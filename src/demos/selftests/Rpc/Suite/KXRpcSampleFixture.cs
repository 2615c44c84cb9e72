using KXFrameWork.Component;
using KXFrameWork.Rpc.Sample.Client;

namespace KXFrameWork.Rpc.Sample;

/// <summary>
/// Tries every way to call a server against its <see cref="AsyncDemoService"/>. Each method gets a factory of clients that
/// aren't connected yet, and fails at the first answer that isn't right.
/// </summary>
public static partial class KXRpcSampleFixture
{
    private const string Service = "AsyncDemoService.";
    private const string Expected = "上面如果报错属于期望↑↑↑↑↑↑↑↑↑↑↑↑";

    /// <summary>A context of its own, which servers have to know as well.</summary>
    public static readonly TolvarContext TestOC = new("_TestMW", link: false, cleanPluginMode: true, readyToServe: true);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcFixture");

    /// <summary>Calls travel with it beside their arguments.</summary>
    private static Boxed<int, string> Injected => new(999, "Sta");

    /// <summary>Makes the services known that servers call, too, for the default context or another one.</summary>
    public static void Register(TolvarContext? context = null) =>
        (context ?? TolvarContext.Default).AddAssembliesWithDorrin(
            nameof(KXRpcSampleFixture), typeof(AsyncDemoService), typeof(Boxed), typeof(ComplexSampleDTO), typeof(DemoToken));

    /// <summary>Begins the whole suite; it ends with a line that says 自测完成.</summary>
    public static void Do(string memo, Func<IRpcClient> factory) => DoAll(memo, factory).CatchAndLogFatal("MW程序编写错误", logger);

    /// <param name="enumError">Lets calls to the first client fail now and then.</param>
    public static void DoCurrentDomain(bool enumError)
    {
        var before = KXRpcFakeFacade.EnumError;
        KXRpcFakeFacade.EnumError = enumError;
        try { Do("CurrentDomain", KXRpcFakeFacade.Create); }
        finally { KXRpcFakeFacade.EnumError = before; }
    }

    /// <summary>Calls that nobody waits for, and then the same calls in both other styles, one after the other.</summary>
    public static Task DoAll(string memo, Func<IRpcClient> factory)
    {
        Register();
        var client = factory();
        if (client.Connect().GetAwaiter().GetResult() != RpcClientStatus.Connected)
        {
            client.Dispose();
            logger.Error("连接失败");
            return Task.CompletedTask;
        }
        CallWithCallbacks(client);
        return Task.WhenAll(Task.Run(async () =>
        {
            await Task.Delay(2000).ConfigureAwait(false);
            client.Dispose();
        }), Task.Run(async () =>
        {
            await KXThreadSwitcher.SwitchToMainOrPool();
            await DoAsync2(factory).ConfigureAwait(false);
            await DoAsync(memo, factory).ConfigureAwait(false);
            logger.Info("{0}", "₪√√√√√√" + memo + "自测完成√√√√√√");
        }));
    }

    /// <summary>Calls that return what failed. On links that carry everything, queues and hooks follow.</summary>
    public static async Task DoAsync(string memo, Func<IRpcClient> factory)
    {
        using var client = await Connect(factory).ConfigureAwait(false);
        if (client is null)
            return;
        await new DemoServiceCalls(client, throwing: false).Run().ConfigureAwait(false);
        if (client.Protocol is "signalr" or "domain")
        {
            await TestSubtype(client).ConfigureAwait(false);
            logger.Success("ProtoBuffer多重继承测试成功");
            await TestQueue(client).ConfigureAwait(false);
            await TestBeforeMethod(client).ConfigureAwait(false);
        }
    }

    /// <summary>Calls that throw when they fail.</summary>
    public static async Task DoAsync2(Func<IRpcClient> factory)
    {
        using var client = await Connect(factory).ConfigureAwait(false) ?? throw new AssertException("连接失败");
        await new DemoServiceCalls(client, throwing: true).Run().ConfigureAwait(false);
    }

    /// <summary>Logs what comes of a call; never throws.</summary>
    public static async Task DisplayResult<T>(IRpcClient rpcClient, Task<T> vt)
    {
        try
        {
            logger.Trace("{0}", await vt.ConfigureAwait(false));
        }
        catch (RpcExceptionClient e)
        {
            logger.Error("调用失败[{0}] {1}", e.CallInfo, rpcClient.Protocol);
        }
        catch (Exception e)
        {
            logger.Error(e, "调用失失败");
        }
    }

    /// <inheritdoc cref="DisplayResult"/>
    public static async Task DisplayResultVoid(string method, Task t)
    {
        try
        {
            await t.ConfigureAwait(false);
            logger.Success("{0}", "[" + method + "]调用成功");
        }
        catch (RpcExceptionClient e)
        {
            logger.Error("调用失败[{0}]", e.CallInfo);
        }
        catch (Exception e)
        {
            logger.Error(e, "调用失败 [{0}]", method);
        }
    }

    private static void CallWithCallbacks(IRpcClient client)
    {
        client.CallInner0<int>(Service + "NoArg", Show, null, Failed, note: "第零个测试");
        client.CallInner0<int>(Service + "NoArg", Show, null, Failed, note: "第零个测试", members: [Injected]);
        client.CallInner1<string, string>(Service + "Echo", "HelloWorld", Show, null, Failed, note: "第一个测试");
        client.CallInner3<string, ComplexSampleDTO, int, string>(
            Service + "Echo1", "おはよう", ComplexSampleDTO.CreateMW(), 100, Show, null, Failed, note: "第二个测试");
        client.CallInner3<string, ComplexSampleDTO, int, string>(
            Service + "Echo1", "你好", ComplexSampleDTO.CreateMW(), 100, Show, null, Failed, note: "第三测试", members: [Injected]);
        client.CallInner1<int, string>(Service + "PushObjectAfter", 1000, Show, null, Failed, note: "第三测试");

        static void Show<T>(IRpcClient from, T result) => logger.Trace("{0}", result);
        void Failed(CallInfo call) => logger.Error("调用失败[{0}] {1}", call, client.Protocol);
    }

    private static async Task<IRpcClient?> Connect(Func<IRpcClient> factory)
    {
        Register();
        var client = factory();
        if (await client.Connect().ConfigureAwait(false) == RpcClientStatus.Connected)
            return client;
        client.Dispose();
        logger.Error("连接失败");
        return null;
    }

    /// <summary>The caller asks for the base of what it gets.</summary>
    private static async Task TestSubtype(IRpcClient client)
    {
        var answer = await client.Expect<MWServerMsgBase>()
            .CallAsync4(Service + "GetServerMsg_UseMedecine", "abc", 11, 22, 33).ConfigureAwait(false) as MWSMsgUseMedecine;
        Check.Equal(("abc", 11, 22, 33), (answer?.Msg, answer?.DeltaHp, answer?.DeltaMp, answer?.DeltaNuqi));
    }
}
