namespace KXFrameWork.Rpc.Sample;

public static partial class KXRpcSampleFixture
{
    private const string Message = "你好，北京";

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
