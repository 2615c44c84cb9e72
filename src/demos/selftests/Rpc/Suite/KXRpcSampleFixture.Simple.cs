using KXFrameWork.Tolvar;

namespace KXFrameWork.Rpc.Sample;

public static partial class KXRpcSampleFixture
{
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
}
