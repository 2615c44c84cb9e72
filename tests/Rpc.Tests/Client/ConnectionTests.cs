/*
 * Checks how a client connects, ends and mends its connection, against a network held in memory.
 * KXRpcFacade.Create joins a TestContext, which notes what the client tells the application, with
 * a FakeNetwork, which makes the links, and the address "there". A test scripts the network
 * through OnConnect, Refuse and Break, drives the client, then looks at its status, the links and
 * the noted events. ConnectionTests gives no retry properties and meets failures directly;
 * RetryTests gives some, so broken links are replaced and calls sent again. xUnit builds a new
 * instance for each test, so the fields are not shared between tests.
 */
namespace Rpc.Tests.Client;

public class ConnectionTests
{
    private readonly FakeNetwork network = new();
    private readonly TestContext context = new();
    private readonly IRpcClient client;

    public ConnectionTests() => client = KXRpcFacade.Create(context, network, "there");

    /// <summary>
    /// ConSeq starts at -1 and the keys of the links count connections from 0: "R{Seq}.0" for the
    /// first, "R{Seq}.1" after a disconnect and a new Connect.
    /// </summary>
    [Fact]
    public async Task A_client_connects_again_after_it_was_disconnected()
    {
        Assert.Equal((RpcClientStatus.Disconnected, -1, "there", "fake"), (client.Status, client.ConSeq, client.URL, client.Protocol));
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
        // Connecting while connected gives the same status and makes no second link, as
        // Assert.Single shows.
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
        Assert.Equal(($"R{client.Seq}.0", "there"), (Assert.Single(network.Links).Key, network.Link.Arg));

        // Disconnect passes its own reason down to the link, where FakeLink keeps it in End.
        client.Disconnect();
        Assert.Equal((RpcClientStatus.Disconnected, "上层调用"), (client.Status, network.Link.End));
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
        Assert.Equal($"R{client.Seq}.1", network.Link.Key);
    }

    /// <summary>
    /// Without retries a break goes straight to OnConnectionBroken, and the client makes no change
    /// to its status on its own.
    /// </summary>
    [Fact]
    public async Task A_link_that_breaks_is_told()
    {
        await client.Connect();
        network.Link.Break("cable");
        Assert.Equal(["broken cable"], context.Events);
        Assert.True(client.IsConnected);
    }

    [Fact]
    public async Task A_server_that_cant_be_reached_is_no_exception()
    {
        network.Refuse();
        Assert.Equal(RpcClientStatus.Disconnected, await client.Connect());
        Assert.Equal("连接失败", network.Link.End);
        // This delegate throws before there is a task to await; Connect has to turn that into a
        // status too, not just a refusal that arrives as a result.
        network.OnConnect = static _ => throw new UriFormatException();
        Assert.Equal(RpcClientStatus.Disconnected, await client.Connect());
        network.OnConnect = static _ => Task.FromResult((true, (string?)null));
        Assert.Equal(RpcClientStatus.Connected, await client.Connect());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Connecting_can_be_ended(bool destroy)
    {
        // The test leaves this task open, so the pending Connect can end only through the client.
        var never = new TaskCompletionSource<(bool, string?)>();
        network.OnConnect = _ => never.Task;
        var connect = client.Connect();
        Assert.Equal(RpcClientStatus.Connecting, client.Status);
        // A second Connect does not join the one under way, it throws.
        await Assert.ThrowsAsync<Exception>(client.Connect);
        if (destroy)
            client.Destroy("done", noCallback: false);
        else
            client.Disconnect();
        // One more Disconnect must change nothing: a destroyed client stays Destroyed and the link
        // keeps the reason it got first.
        client.Disconnect();
        Assert.Equal(destroy ? RpcClientStatus.Destroyed : RpcClientStatus.Disconnected, await connect);
        Assert.Equal(destroy ? "done" : "上层调用", network.Link.End);
        if (destroy)
            await Assert.ThrowsAsync<Exception>(client.Connect);
    }
}

public sealed class RetryTests : IDisposable
{
    private readonly FakeNetwork network = new();
    /// <summary>
    /// Passing retry properties is what turns retrying on in TestContext; the delay of 1 ms keeps
    /// the repeated attempts quick.
    /// </summary>
    private readonly TestContext context = new(new() { ConnectRetryDalayMS = 1 });
    private readonly IRpcClient client;

    public RetryTests() => client = KXRpcFacade.Create(context, network, "there");

    public void Dispose() => client.Dispose();

    [Fact]
    public async Task Connecting_goes_on_until_the_application_has_enough()
    {
        // The first question is answered with "go on", the second with "stop". A third would fail
        // on the empty queue.
        var answers = new Queue<bool>([true, false]);
        context.OnAsked = () => Task.FromResult(answers.Dequeue());
        network.Refuse();
        Assert.Equal(RpcClientStatus.Disconnected, await client.Connect());
        Assert.Equal(["asked refused", "asked refused"], context.Events);
        // Once more than the retries before the first question and, with the count at 0 again, before the second.
        Assert.Equal(4 + 4, network.Links.Count);
        // The last number counts the links of one connection from 0, so the eighth ends in 7,
        // while the number before it stays 0 because there was one Connect.
        Assert.Equal($"R{client.Seq}.0.7", network.Link.Key);
        Assert.All(network.Links, static link => Assert.True(link.IsDestroyed));
    }

    [Fact]
    public async Task A_call_goes_out_again_when_its_link_breaks()
    {
        await client.Connect();
        var call = client.Expect<int>().CallAsync0("Count", CallDetail.Main);
        // Waiting for the call first makes sure that it is on the link when this breaks. Break
        // then fails it without marking the error as an answer, which lets the client send it
        // again.
        for (var i = 0; i < 4; i++)
        {
            await network.Calls.WaitAsync();
            network.Link.Break("cable");
        }
        (await network.NextCall()).Succeed(5);
        Assert.Equal(5, await call);
        // The first link and one for each of the four breaks. Neither a broken link nor a question
        // is noted, as the mending succeeded.
        Assert.Equal(5, network.Links.Count);
        Assert.Empty(context.Events);

        // Often enough is enough.
        call = client.Expect<int>().CallAsync0("Count", CallDetail.Main);
        // Five sendings are the limit: the first and four repeats. The fifth break ends the call,
        // with the reason of that break as the message.
        for (var i = 0; i < 5; i++)
        {
            await network.Calls.WaitAsync();
            network.Link.Break("cable");
        }
        Assert.Equal("[NotConnected] cable", (await Assert.ThrowsAsync<RpcExceptionClient>(() => call)).Message);

        // What the server says is final.
        foreach (var code in (ErrorCode[])[(ErrorCode)1001, ErrorCode.NotConnected])
        {
            // Fail marks the error as the server's answer, so even NotConnected is handed to the
            // caller, though the same code from Break leads to another sending.
            call = client.Expect<int>().CallAsync0("Count");
            (await network.NextCall()).Fail(code, "full");
            Assert.Equal(code, (await Assert.ThrowsAsync<RpcExceptionClient>(() => call)).ErrorCode);
        }
    }

    [Fact]
    public async Task Calls_end_together_when_the_server_stays_away()
    {
        await client.Connect();
        var calls = Enumerable.Range(0, 8).Select(_ => client.CallAsync0("Wave")).ToArray();
        var gone = new TaskCompletionSource<(bool, string?)>();
        // Holds the new connection open until the break has reached the waiting calls. Once gone
        // is set, later attempts get the same refusal at once, as they share its task.
        network.OnConnect = _ => gone.Task;
        network.Link.Break("cable");
        gone.SetResult((false, "refused"));
        foreach (var call in calls)
            Assert.Equal(ErrorCode.NotConnected, (await Assert.ThrowsAsync<RpcExceptionClient>(() => call.WaitAsync(TimeSpan.FromSeconds(30)))).ErrorCode);
        // The player gets one question, not one for each call.
        Assert.Equal(["asked refused"], context.Events);
    }

    [Fact]
    public async Task A_short_silence_costs_no_call()
    {
        context.DefaultCallTimedOut = TimeSpan.FromSeconds(1);
        await client.Connect();
        var calls = new List<Task>();
        // The first link takes these 16 calls and answers none. With pauses of at least 10 ms,
        // their limits of one second run out one after another, the last some 150 ms after the
        // first, when a new link may already be up.
        for (var i = 0; i < 16; i++)
        {
            calls.Add(client.CallAsync0("Wave"));
            await network.Calls.WaitAsync();
            await Task.Delay(10);
        }
        // Each of them runs out of time a little later than the one before.
        var (silent, all) = (network.Link, Task.WhenAll(calls));
        // Answers calls on a newer link only. TryNext may find nothing, because a call can have
        // moved on during the delay. The loop also ends if a call fails, and awaiting all then
        // throws its error.
        while (!all.IsCompleted)
            if (await network.Calls.WaitAsync(50) && network.Link != silent)
            {
                await Task.Delay(20);
                if (network.Link.TryNext() is { } call)
                    call.Succeed();
            }
        await all;
    }

    [Fact]
    public async Task A_server_that_never_answers_doesnt_keep_a_call_for_ever()
    {
        // Connecting works here, but no link answers, so it is the 20 ms limit that ends each
        // sending until the client gives up.
        context.DefaultCallTimedOut = TimeSpan.FromMilliseconds(20);
        await client.Connect();
        Assert.Equal("[NotConnected] 函数调用超时", (await Assert.ThrowsAsync<RpcExceptionClient>(() => client.CallAsync0("Sleep"))).Message);
    }

    [Fact]
    public async Task Calls_wait_for_a_link_that_is_being_mended()
    {
        await client.Connect();
        var back = new TaskCompletionSource<(bool, string?)>();
        network.OnConnect = _ => back.Task;
        network.Link.Break("cable");
        var calls = Enumerable.Range(0, 3).Select(_ => client.CallAsync0("Wave")).ToArray();
        // No call may reach a link while the connection is open; all three arrive after back is
        // set.
        Assert.False(await network.Calls.WaitAsync(50));
        back.SetResult((true, null));
        for (var i = 0; i < 3; i++)
            (await network.NextCall()).Succeed();
        await Task.WhenAll(calls);
    }

    [Fact]
    public async Task The_end_of_the_client_ends_every_wait()
    {
        await client.Connect();
        // A connection attempt that does not end by itself, so the call waits for a link until
        // Disconnect ends it.
        network.OnConnect = _ => new TaskCompletionSource<(bool, string?)>().Task;
        network.Link.Break("cable");
        var call = client.CallAsync0("Wave");
        client.Disconnect();
        Assert.Equal(ErrorCode.NotConnected, (await Assert.ThrowsAsync<RpcExceptionClient>(() => call)).ErrorCode);
        await TaskG.WaitUntilAsync(() => network.Link.IsDestroyed, 5, 10_000);

        // So does the application when it doesn't want to go on.
        network.Refuse();
        // Tells the test that the question was put, so that Disconnect comes while the client
        // waits for an answer that isn't given.
        var asked = new TaskCompletionSource();
        context.OnAsked = () =>
        {
            asked.SetResult();
            return new TaskCompletionSource<bool>().Task;
        };
        var connect = client.Connect();
        await asked.Task;
        client.Disconnect();
        Assert.Equal(RpcClientStatus.Disconnected, await connect);
    }
}
