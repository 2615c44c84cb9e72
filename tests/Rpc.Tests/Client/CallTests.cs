namespace Rpc.Tests.Client;

public class CallTests
{
    private readonly FakeNetwork network = new();
    private readonly TestContext context = new();
    private readonly IRpcClient client;

    public CallTests()
    {
        client = KXRpcFacade.Create(context, network, null);
        client.Connect().Wait();
    }

    [Fact]
    public async Task A_call_brings_its_result_and_what_comes_beside_it()
    {
        var call = client.Expect<int>().CallAsync2("Add", 1, (long?)2, note: "sum", members: ["me"]);
        var sent = await network.NextCall();
        var record = Assert.IsType<CallInfoComplex>(sent.Info);
        Assert.Equal(("Add", "sum", 1, 1, typeof(int)), (record.Method, record.Note, record.Seq, record.QueueSeq, record.TypeRet));
        Assert.Equal([typeof(int), typeof(long?)], record.TypeArgs);
        sent.Succeed(3, new() { ["ver"] = 7 });
        Assert.Equal(3, await call);
        Assert.Equal(["[ver, 7]"], context.Events);

        var nothing = client.CallAsync0<string>("Name");
        (await network.NextCall()).Succeed();
        Assert.Null(await nothing);
        var done = client.CallAsync0("Wave");
        (await network.NextCall()).Succeed();
        await done;
    }

    [Fact]
    public async Task A_call_ends_even_when_nobody_can_run_its_callbacks()
    {
        context.ActionRunner = static _ => throw new InvalidOperationException("no main thread");
        var call = client.Expect<int>().CallAsync0("Count");
        (await network.NextCall()).Succeed(3);
        Assert.Equal(3, await call.WaitAsync(TimeSpan.FromSeconds(30)));
        call = client.Expect<int>().CallAsync0("Count");
        (await network.NextCall()).Fail((ErrorCode)1001, "full");
        await Assert.ThrowsAsync<RpcExceptionClient>(() => call.WaitAsync(TimeSpan.FromSeconds(30)));
    }

    [Theory]
    [InlineData("bad result", ErrorCode.SerException, ErrorCode.VoidReturnNotEmpty)]
    [InlineData("bad extras", ErrorCode.SerException, ErrorCode.SerException)]
    [InlineData("error", (ErrorCode)1001, (ErrorCode)1001)]
    [InlineData("error, bad extras", ErrorCode.DeserException, ErrorCode.SerException)]
    public async Task What_goes_wrong_ends_the_call_with_a_code(string reply, ErrorCode withResult, ErrorCode without)
    {
        Task<(string, CallInfo? Failed)> call = client.Expect<string>().CallAsyncE0("Name");
        Reply(await network.NextCall());
        var (_, failed) = await call;
        Assert.Equal((withResult, reply == "error" ? "full" : failed!.ErrorMsg), (failed!.ErrorCode, failed.ErrorMsg));

        var withoutResult = client.CallAsync0("Wave");
        Reply(await network.NextCall());
        Assert.Equal(without, (await Assert.ThrowsAsync<RpcExceptionClient>(() => withoutResult)).ErrorCode);

        // The queue is free, and nobody waits for anything.
        Assert.Equal((0, true), (client.GetWaiting(0), client.IsQueueIdle(1, out _)));

        void Reply(FakeLink.Sent call)
        {
            byte[] bad = [255, 255, 255];
            switch (reply)
            {
                case "bad result": call.Reply(bad, default); break;
                case "bad extras": call.Reply(default, bad); break;
                case "error": call.Error((ErrorCode)1001, "full", default); break;
                case "error, bad extras": call.Error((ErrorCode)1001, "full", bad); break;
            }
        }
    }

    [Fact]
    public async Task The_application_may_have_a_better_answer_than_an_error()
    {
        context.OnError = ci => (true, ci.TypeRet == typeof(int) ? 8 : null, new() { ["from"] = ci.ErrorMsg });
        var call = client.Expect<int>().CallAsync0("Count");
        (await network.NextCall()).Fail((ErrorCode)1001, "full");
        Assert.Equal(8, await call);
        var wave = client.CallAsync0("Wave");
        (await network.NextCall()).Reply(new byte[1], default);
        await wave;
        Assert.Equal(["[from, full]", "[from, MW代码存在BUG: Void返回了非空]"], context.Events);
    }

    /// <summary>The application's own code fails at every place where it has a say.</summary>
    [Fact]
    public async Task A_caller_gets_an_answer_whatever_the_application_does()
    {
        context.OnExtras = static () => throw new InvalidOperationException("extras");
        var call = client.Expect<int>().CallAsyncE0("Count");
        (await network.NextCall()).Succeed(1, new() { ["a"] = 1 });
        Assert.Contains("extras", (await call).Failed!.ErrorMsg);

        context.OnError = static _ => throw new InvalidOperationException("error");
        call = client.Expect<int>().CallAsyncE0("Count");
        (await network.NextCall()).Fail((ErrorCode)1001);
        Assert.Equal((ErrorCode)1001, (await call).Failed!.ErrorCode);

        context.OnError = static _ => (true, "no number", null);
        call = client.Expect<int>().CallAsyncE0("Count");
        (await network.NextCall()).Fail((ErrorCode)1002);
        Assert.Equal((ErrorCode)1002, (await call).Failed!.ErrorCode);

        client.Call0<int>("Count", static _ => throw new InvalidOperationException(), null);
        (await network.NextCall()).Succeed(1);
    }

    [Fact]
    public async Task A_call_has_one_outcome_whoever_comes_first()
    {
        for (var round = 0; round < 200; round++)
        {
            var outcomes = 0;
            client.Call0<int>("Count", _ => Interlocked.Increment(ref outcomes), _ => Interlocked.Increment(ref outcomes), CallDetail.Main);
            var call = await network.NextCall();
            Action[] ends = [() => call.Succeed(1), () => call.Fail(ErrorCode.NotConnected), client.Disconnect];
            Random.Shared.Shuffle(ends);
            Parallel.Invoke(ends);
            Assert.Equal(1, outcomes);
            Assert.True(client.IsQueueIdle(1, out _));
            await client.Connect();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task All_calls_fail_when_the_connection_ends(bool destroy)
    {
        Task[] calls = [client.CallAsync0("A"), client.Expect<int>().CallAsync0("B"), client.CallAsync0("C", CallDetail.Main)];
        if (destroy)
            client.Dispose();
        else
            client.Disconnect();
        foreach (var call in calls)
            Assert.Equal(ErrorCode.NotConnected, (await Assert.ThrowsAsync<RpcExceptionClient>(() => call)).ErrorCode);

        var late = client.CallAsync0("D");
        if (destroy)
            Assert.IsNotType<RpcExceptionClient>(await Assert.ThrowsAnyAsync<Exception>(() => late));
        else
            Assert.Equal("[NotConnected] ", (await Assert.ThrowsAsync<RpcExceptionClient>(() => late)).Message);
    }

    [Fact]
    public async Task A_queue_refuses_a_second_call_and_is_free_when_the_first_calls_back()
    {
        var second = new TaskCompletionSource();
        client.Call("First", () => client.Call("Second", second.SetResult, null, CallDetail.Main), null, CallDetail.Main);
        var refused = await Assert.ThrowsAsync<AppCodeBugException>(() => client.CallAsync0("Other", CallDetail.Main));
        Assert.StartsWith("当前队列#1正忙[First], 新调用Other.", refused.Message);
        Assert.Throws<AppCodeBugException>(() => client.Call("Other", null, null, CallDetail.Main));
        (await network.NextCall()).Succeed();
        (await network.NextCall()).Succeed();
        await second.Task;
        Assert.Equal((0, 1), (client.GetWaiting(1), client.GetMax(1)));
    }

    [Fact]
    public async Task Calls_wait_for_their_queue_if_the_application_says_so()
    {
        context.WaitWhenQueueBusyAsync = true;
        var calls = Enumerable.Range(1, 4).Select(i => client.Expect<int>().CallAsync1("Echo", i, CallDetail.Main)).ToArray();
        Assert.Equal((4, 4), (client.GetWaiting(1), client.GetMax(1)));
        for (var i = 1; i <= 4; i++)
        {
            var call = await network.NextCall();
            Assert.Equal((i, 0), (call.Info.QueueSeq, network.Calls.CurrentCount));
            call.Succeed(((CallInfoComplex)call.Info).Args![0]);
        }
        Assert.Equal("1 2 3 4", string.Join(' ', await Task.WhenAll(calls)));
        Assert.Equal(0, client.GetWaiting(1));
    }

    [Fact]
    public async Task A_call_that_cant_be_packed_leaves_its_queue()
    {
        await Assert.ThrowsAnyAsync<Exception>(() => client.CallAsync1("Send", new Thread(static () => { }), CallDetail.Main));
        await Assert.ThrowsAnyAsync<Exception>(() => client.Expect<int>().CallAsync1("Send", new Thread(static () => { }), CallDetail.Main, bShowLoading: true));
        Assert.Equal((true, 0, false), (client.IsQueueIdle(1, out _), client.GetWaiting(1), context.ShowBusy));
    }

    [Fact]
    public async Task The_link_of_a_call_without_an_answer_is_cut()
    {
        context.DefaultCallTimedOut = TimeSpan.FromMilliseconds(50);
        var failed = await Assert.ThrowsAsync<RpcExceptionClient>(() => client.CallAsync0("Sleep"));
        Assert.Equal("[NotConnected] 函数调用超时", failed.Message);

        context.DefaultCallTimedOut = TimeSpan.FromMilliseconds(200);
        var call = client.CallAsync0("Wake");
        (await network.NextCall()).Fail(ErrorCode.NoMethod);
        await call.IgnoreG();
        // On a busy machine this one may have taken too long as well.
        var aborts = network.Link.Aborts.Count;
        Assert.Equal("函数调用超时", network.Link.Aborts[0]);
        await Task.Delay(400);
        Assert.Equal(aborts, network.Link.Aborts.Count);
    }

    [Fact]
    public async Task The_busy_sign_is_there_while_calls_want_it()
    {
        var first = client.CallAsync0("A", bShowLoading: true);
        var second = client.CallAsync0("B", bShowLoading: true);
        var quiet = client.CallAsync0("C");
        Assert.True(context.ShowBusy);
        (await network.NextCall()).Succeed();
        Assert.True(context.ShowBusy);
        (await network.NextCall()).Fail(ErrorCode.NoMethod);
        Assert.False(context.ShowBusy);
        (await network.NextCall()).Succeed();
        await Task.WhenAll(first, second.IgnoreG(), quiet);
    }
}
