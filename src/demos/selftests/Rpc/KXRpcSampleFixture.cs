using KXFrameWork.Component;
using KXFrameWork.Rpc.Sample.Client;
using KXFrameWork.Rpc.SignalR;
using KXFrameWork.Tolvar;

namespace KXFrameWork.Rpc.Sample;

/// <summary>
/// Tries every way to call a server against its <see cref="AsyncDemoService"/>. Each method gets a factory of clients that
/// aren't connected yet, and fails at the first answer that isn't right.
/// </summary>
public static partial class KXRpcSampleFixture
{
    private const string Service = "AsyncDemoService.";
    private const string Message = "你好，北京";

    /// <summary>Tells the runner that the errors before it were meant.</summary>
    internal const string Expected = "上面如果报错属于期望↑↑↑↑↑↑↑↑↑↑↑↑";

    /// <summary>A context of its own, which servers have to know as well.</summary>
    public static readonly TolvarContext TestOC = new("_TestMW", link: false, cleanPluginMode: true, readyToServe: true);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcFixture");

    /// <summary>Calls travel with it beside their arguments.</summary>
    internal static Boxed<int, string> Injected => new(999, "Sta");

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

    /// <summary>Echoes, pushes and calls side by side: in the default context, and then in another one.</summary>
    public static async Task DoAsyncSimple(string memo, Func<IRpcClient> factory, bool hasPush, bool multiOrdered, bool hasNotify)
    {
        await DoAsyncSimple(memo, factory, hasPush, multiOrdered, null, hasNotify).ConfigureAwait(false);
        await DoAsyncSimple(memo, factory, hasPush, multiOrdered, TestOC, hasNotify).ConfigureAwait(false);
    }

    public static async Task DoAsyncSimple(
        string memo, Func<IRpcClient> factory, bool hasPush, bool multiOrdered, TolvarContext? oc, bool hasNotify)
    {
        var context = oc ?? TolvarContext.Default;
        Register(context);
        if (await Connect(factory).ConfigureAwait(false) is not { } client)
            return;
        if (AppConfigLoader.SafeLoadAppConfig("Basalt.EnableVoidExceptionTest", false) && client.Protocol is "signalr" or "pbgrpc" or "domain")
        {
            await Throws(client.CallAsync0(Service + "NoArgVoidAsyncExp"), "NoArgVoidAsyncExp", "静夜思").ConfigureAwait(false);
            await Throws(client.CallAsync1(Service + "ArgVoidAsyncExp", 111), "ArgVoidAsyncExp", "妈的全系宇宙").ConfigureAwait(false);
        }
        await Show("Echo1", "第三测试").ConfigureAwait(false);
        await Show("Echo2", "第四测试").ConfigureAwait(false);
        if (hasPush)
        {
            await DisplayResult(client, client.Expect<string>().CallAsync1(Service + "PushObjectAfter", 10, note: "第五测试", tolvar: context.Name)).ConfigureAwait(false);
            await Task.Delay(100).ConfigureAwait(false);
            await TestSubtype(client).ConfigureAwait(false);
        }
        if (hasNotify)
            await TestNotify(client, context.Name).ConfigureAwait(false);
        var (ordered, maxCurrent, maxCurrent1) = await DoAsyncLongCall(client, multiOrdered, true, context.Name).ConfigureAwait(false);
        client.Disconnect();
        await Task.Delay(100).ConfigureAwait(false);
        logger.Info("₪✓✓✓✓ {0}简单自测成功，OC#{1} 双向[{2}] 并发顺序[{3}] 最大并发[{4}]",
            memo, context.Name, hasPush.ToRW(), ordered.ToRW(), Math.Max(maxCurrent, maxCurrent1));

        Task Show(string method, string note) => DisplayResult(client, client.Expect<string>()
            .CallAsync3(Service + method, "你好", ComplexSampleDTO.CreateMW(), 100, note: note, members: [Injected], tolvar: context.Name));
    }

    private static async Task Throws(Task call, string method, string text)
    {
        await call.Expect<RpcExceptionClient>(
            e => e.ErrorCode != ErrorCode.MethodInvokeException ? "错误码不正确" : !e.Message.Contains(text, StringComparison.Ordinal) ? "错误信息不正确" : null,
            method).ConfigureAwait(false);
        logger.Success("{0}抛出异常：" + Expected, method);
    }

    private static async Task TestNotify(IRpcClient client, string context)
    {
        var seq = TolvarDemoService.NextServerNotifySeq;
        var sent = new ComplexSampleDTO { Age = seq, KVs = new() { ["xxx"] = "yyy" }, Name = "MerrowG" };
        await DisplayResult(client, client.Expect<string>()
            .CallAsync3(Service + "ServerNotifyAfter", seq, 10, sent, note: "第六测试", tolvar: context)).ConfigureAwait(false);
        var received = await TolvarDemoService.Wait4ServerNotifyAsync(seq, NotifyTimeoutMS).ConfigureAwait(false);
        Check.Equal(sent.ToStringG(), received.ToStringG());
    }

    /// <summary>Calls over a link that loses a third of them: each ends exactly once, well or not.</summary>
    public static async Task DoWithErrors(int count)
    {
        Register();
        var before = KXRpcFakeFacade.EnumError;
        var ends = new int[count];
        var (well, badly, all) = (0, 0, new CountdownEvent(count));
        using var client = KXRpcFakeFacade.Create(new DummyRpcClientContext(smart: false));
        Check.Equal(RpcClientStatus.Connected, await client.Connect().ConfigureAwait(false));
        KXRpcFakeFacade.EnumError = true;
        try
        {
            for (var i = 0; i < count; i++)
            {
                var index = i;
                client.CallInner0<int>(Service + "NoArg", (_, _) => End(ref well, index), null, _ => End(ref badly, index));
            }
            Check.True(all.Wait(TimeSpan.FromSeconds(30)));
        }
        finally
        {
            KXRpcFakeFacade.EnumError = before;
        }
        // One that ended twice would do so now.
        await Task.Delay(100).ConfigureAwait(false);
        Check.True(Array.TrueForAll(ends, static one => one == 1));
        Check.True(well > 0 && badly > 0);
        logger.Success("{0}个调用各结束一次，成功{1} 失败{2}，" + Expected, count, well, badly);

        void End(ref int kind, int index)
        {
            Interlocked.Increment(ref kind);
            if (Interlocked.Increment(ref ends[index]) == 1)
                all.Signal();
        }
    }

    /// <summary>An answer from the session takes the place of the method.</summary>
    public static async Task TestBeforeMethod(IRpcClient rpcclient)
    {
        const string key = "TestBeforeMethodInvoke", own = "春江花月", other = "被截获的调用";
        await Answers(own).ConfigureAwait(false);
        await rpcclient.CallAsync2(Service + "AddToSessionDict", key, other).ConfigureAwait(false);
        Check.Equal(other, await rpcclient.Expect<string>().CallAsync1(Service + "GetFromSessionDict", key).ConfigureAwait(false));
        await Answers(other).ConfigureAwait(false);
        await rpcclient.CallAsync1(Service + "ClearSessionDict", key).ConfigureAwait(false);
        await Answers(own).ConfigureAwait(false);

        async Task Answers(string expected) =>
            Check.Equal(expected, await rpcclient.Expect<string>().CallAsync1(Service + key, own).ConfigureAwait(false));
    }

    /// <summary>Calls of a queue run one at a time, wait for each other or are refused, as the client's context wants it.</summary>
    public static async Task TestQueue(IRpcClient rpcclient)
    {
        if (rpcclient.ClientContext is not DummyRpcClientContext context)
            return;
        var before = context.WaitWhenQueueBusyAsync;
        try
        {
            context.WaitWhenQueueBusyAsync = false;
            await Task.WhenAll(Enumerable.Range(0, 5).Select(i => Task.Run(() => EchoAlone(pair: i == 0)))).ConfigureAwait(false);
            Check.Equal(1, rpcclient.GetMax(1));

            var first = EchoPair(500, CallDetail.Main);
            await EchoPair(100, CallDetail.Main).Expect<AppCodeBugException>(null, "").ConfigureAwait(false);
            await Echo(100, CallDetail.Main).Expect<AppCodeBugException>(null, "").ConfigureAwait(false);
            await first.ConfigureAwait(false);
            Check.Equal(2, rpcclient.GetMax(1));

            context.WaitWhenQueueBusyAsync = true;
            Task[] earlier = [EchoPair(500, CallDetail.Main), EchoPair(500, CallDetail.Main), Echo(500, CallDetail.Main)];
            await EchoPair(500, CallDetail.Main).ConfigureAwait(false);
            Check.Equal(4, rpcclient.GetMax(1));
            Check.True(Array.TrueForAll(earlier, static one => one.IsCompletedSuccessfully));

            var (result, failed) = await rpcclient.Expect<string>().CallAsyncE2(Service + "EchoQueued", Message, 100, CallDetail.Flying).ConfigureAwait(false);
            Check.Equal((null, ErrorCode.QueueIdMismatch), (result, failed?.ErrorCode));
            logger.Success("EchoQueued抛出异常：" + Expected);
            await Echo(100, CallDetail.Flying)
                .Expect2<RpcExceptionClient>(static e => Check.Equal(ErrorCode.QueueIdMismatch, e.ErrorCode), "").ConfigureAwait(false);
            logger.Success("EchoQueued抛出异常：" + Expected);
            logger.Success("Queue功能测试通过");
        }
        finally
        {
            context.WaitWhenQueueBusyAsync = before;
        }

        async Task EchoAlone(bool pair)
        {
            using var queue = await rpcclient.LockQueueAsync(1).ConfigureAwait(false);
            await (pair ? EchoPair(500, CallDetail.Main) : Echo(500, CallDetail.Main)).ConfigureAwait(false);
        }

        async Task Echo(int milliseconds, CallDetail queue) => Check.True(
            (await rpcclient.Expect<string>().CallAsync2(Service + "EchoQueued", Message, milliseconds, queue).ConfigureAwait(false)).Contains(Message, StringComparison.Ordinal));

        async Task EchoPair(int milliseconds, CallDetail queue)
        {
            var (text, problem) = await rpcclient.Expect<string>().CallAsyncE2(Service + "EchoQueued", Message, milliseconds, queue).ConfigureAwait(false);
            Check.Null(problem);
            Check.True(text.Contains(Message, StringComparison.Ordinal));
        }
    }
}

/// <summary>The suite against a hub, for developers: what comes of it is in the log.</summary>
public static class KXRpcBySignalRSelfTests
{
    public static void SelfTest(string url) => KXRpcSampleFixture.Do("SignalR", Clients(url));

    public static void SelfTestSimple(string url) =>
        Start(() => KXRpcSampleFixture.DoAsyncSimple("[" + url + "] KXService/SignalR", Clients(url), true, true, true));

    public static void SelfTestLargeBuf(string url) => Start(() => KXRpcSampleFixture.DoLargeBufAsync(Clients(url)));

    public static void SelfTestServerUpdate(string url, string key, int total, int interval) =>
        Start(() => KXRpcSampleFixture.ServerUpdate(Clients(url), url, key, total, interval));

    public static void SelfTestServerUpdateAndMultiMirror(string url, string key, int total, int interval) =>
        Start(() => KXRpcSampleFixture.ServerUpdateAndMultiMirror(Clients(url), url, key, total, interval, true));

    private static Func<IRpcClient> Clients(string url) => () => KXRpcBySignalRFacade.Create(new DummyRpcClientContext(smart: true), url);
    private static void Start(Func<Task> test) => Task.Run(test).CatchAndLog();
}
