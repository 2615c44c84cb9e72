/*
 * Runs the SignalR client against a real hub on this machine, and against listeners that refuse,
 * stay silent or talk nonsense. Most tests start a HubServer, connect through the helper at the
 * end and end the link in some way; HallService holds calls at a door, so that they are certainly
 * under way at that moment. Ping and timeout options, the default proxy and the hall's counter are
 * static, so tests that change an option put it back. xUnit runs the tests of one class in turn,
 * which keeps these changes apart.
 */
using System.Net;
using System.Net.Sockets;

namespace Rpc.WebHost.Tests;

public sealed class SignalRTests
{
    /// <summary>
    /// An upper bound so that a hang becomes a failure. It has to stay well above the timeouts
    /// under test, such as the 5 seconds for connecting.
    /// </summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    [Fact]
    public async Task Calls_reach_the_server_and_the_server_calls_back()
    {
        await using var server = new HubServer();
        using var client = await Connect(server.Url);
        // Counts requests that ask for an upgrade, so 1 means that the client got its WebSocket at
        // the first try.
        Assert.Equal(1, server.WebSockets);
        Assert.Equal("你好", await client.Expect<string>().CallAsync1("HallService.Echo", "你好"));
        // A large message towards the client, and on the next line one towards the server. The
        // latter is beyond the 32 KB that SignalR accepts by default, so it fails if the hub's
        // limit falls back to that.
        Assert.Equal(3_000_000, (await client.Expect<byte[]>().CallAsync1("HallService.Load", 3_000_000)).Length);
        Assert.Equal(100_000, (await client.Expect<string>().CallAsync1("HallService.Echo", new string('x', 100_000))).Length);

        var refused = await Assert.ThrowsAsync<RpcExceptionClient>(() => client.CallAsync1("HallService.Refuse", "客满"));
        // The message is put together from the code and the text of the exception thrown on the
        // server.
        Assert.Equal("[1001] 客满", refused.Message);
        Assert.Equal(3, refused.CallInfo.ErrorExtra!["left"]);
        var missing = await Assert.ThrowsAsync<RpcExceptionClient>(() => client.CallAsync1("HallService.Steal", "剑"));
        Assert.Equal(ErrorCode.NoMethod, missing.ErrorCode);

        // The server answers by calling GuestService in this process, which puts the text into a
        // channel. The push may come later than the reply, so the test waits for it.
        await client.CallAsync1("HallService.CallMe", "开饭了");
        Assert.Equal("开饭了", await GuestService.Heard.Reader.ReadAsync().AsTask().WaitAsync(patience));
    }

    [Fact]
    public async Task No_proxy_hears_of_a_server_on_this_machine()
    {
        await using var server = new HubServer();
        using var proxy = new TcpListener(IPAddress.Loopback, 0);
        proxy.Start();
        var usual = HttpClient.DefaultProxy;
        // The proxy is a listener that never accepts. A client that used it would hang or leave a
        // connection pending, and Pending shows even an attempt.
        HttpClient.DefaultProxy = new WebProxy("127.0.0.1", ((IPEndPoint)proxy.LocalEndpoint).Port);
        try
        {
            using var client = await Connect(server.Url);
            Assert.Equal("你好", await client.Expect<string>().CallAsync1("HallService.Echo", "你好"));
            Assert.False(proxy.Pending());
        }
        finally
        {
            // The default proxy holds for the whole process.
            HttpClient.DefaultProxy = usual;
        }
    }

    [Fact]
    public async Task A_refused_address_and_a_bad_one_leave_the_client_disconnected()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        var nobody = "http://127.0.0.1:" + ((IPEndPoint)probe.LocalEndpoint).Port;
        // The port was free a moment ago and nobody listens on it now, so a connection is refused
        // at once.
        probe.Stop();
        foreach (var url in (string[])[nobody, "nowhere"])
        {
            using var client = KXRpcBySignalRFacade.Create(url);
            // Neither address makes Connect throw: the failure is in the status, and a later call
            // reports NotConnected.
            Assert.Equal(RpcClientStatus.Disconnected, await client.Connect().WaitAsync(patience));
            Assert.Equal(ErrorCode.NotConnected, (await Assert.ThrowsAsync<RpcExceptionClient>(() => client.CallAsync0("A"))).ErrorCode);
        }
    }

    [Fact]
    public async Task A_server_that_takes_the_connection_and_says_nothing_is_given_up()
    {
        // The system completes the TCP handshake though nobody accepts, so the client is connected
        // but never hears a reply.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var client = KXRpcBySignalRFacade.Create("http://127.0.0.1:" + ((IPEndPoint)silent.LocalEndpoint).Port);
        // Set after the client was created, so the test also relies on the value being read when
        // connecting.
        RpcClientBySignalROptions.ConnectTimeout = TimeSpan.FromSeconds(5);
        try
        {
            Assert.Equal(RpcClientStatus.Disconnected, await client.Connect().WaitAsync(patience));
        }
        finally
        {
            RpcClientBySignalROptions.ConnectTimeout = Timeout.InfiniteTimeSpan;
        }
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("kill")]
    [InlineData("abort")]
    [InlineData("disconnect")]
    public async Task A_call_on_its_way_fails_when_its_link_ends(string how)
    {
        await using var server = new HubServer();
        var context = new TellingContext();
        using var client = await Connect(server.Url, context);
        // The door has to be shut before the calls go out, or they would pass through an open one.
        var door = HallService.Close();
        // The counter is never set back, so arrivals are measured from here.
        var before = Volatile.Read(ref HallService.Waiting);
        // Two calls on different queues, because the end of the link has to clear both.
        Task[] calls = [client.Expect<string>().CallAsync1("HallService.Wait", "a"), client.Expect<string>().CallAsync1("HallService.Wait", "b", CallDetail.Main)];
        // Both calls have to be inside the server first. Otherwise the link might end before they
        // were sent, which is another case.
        await TaskG.WaitUntilAsync(() => Volatile.Read(ref HallService.Waiting) >= before + 2, 5, 30_000);
        switch (how)
        {
            case "cut": server.Cut(); break;
            case "kill": await server.DisposeAsync(); break;
            case "abort": client.AbortFromLowest("test"); break;
            case "disconnect": client.Disconnect(); break;
        }
        foreach (var call in calls)
            Assert.Equal(ErrorCode.NotConnected, (await Assert.ThrowsAsync<RpcExceptionClient>(() => call.WaitAsync(patience))).ErrorCode);
        // No call may be left waiting on queue 0 or 1, and queue 1 has to be free for the next
        // one.
        Assert.Equal((0, 0, true), (client.GetWaiting(0), client.GetWaiting(1), client.IsQueueIdle(1, out _)));
        // A disconnect the client asked for isn't reported as broken; the other three ways are.
        if (how == "disconnect")
            Assert.False(context.Broken.Task.IsCompleted);
        else
            await context.Broken.Task.WaitAsync(patience);
        // Lets the methods that still wait on the server finish.
        door.SetResult();
    }

    [Fact]
    public async Task A_mended_link_sends_the_call_again()
    {
        var server = new HubServer();
        // The smart context tries again up to 1000 times with 50 ms between, about 50 seconds of
        // waiting, which leaves time to start the second server.
        using var client = await Connect(server.Url, new DummyRpcClientContext(smart: true, new() { ConnectRetryDalayMS = 50, ConnectRetryCount = 1000 }));
        var door = HallService.Close();
        var before = Volatile.Read(ref HallService.Waiting);
        var call = client.Expect<string>().CallAsync1("HallService.Wait", "still here");
        await TaskG.WaitUntilAsync(() => Volatile.Read(ref HallService.Waiting) > before, 5, 30_000);
        await server.DisposeAsync();
        // Takes the port of the first server, as the client knows only that address. Port is read
        // from the stored Url and still works after disposal.
        await using var again = new HubServer(server.Port);
        // Opened only after the first server is gone, so the answer has to come from the call that
        // was sent again. The door stays open for it.
        door.SetResult();
        Assert.Equal("still here", await call.WaitAsync(patience));

        // This time no call is on its way. The next one meets a cut link and has to wait until it
        // is mended.
        again.Cut();
        Assert.Equal("you too", await client.Expect<string>().CallAsync1("HallService.Echo", "you too").WaitAsync(patience));
    }

    [Fact]
    public async Task A_reply_that_is_none_is_an_error()
    {
        await using var server = new HubServer(nonsense: true);
        using var client = await Connect(server.Url);
        // The hub doesn't look at the call, so the missing argument has no effect. Its six bytes
        // can't be read as a reply, which gives ProtocolException.
        Assert.Equal(ErrorCode.ProtocolException, (await Assert.ThrowsAsync<RpcExceptionClient>(
            () => client.Expect<string>().CallAsync0("HallService.Echo").WaitAsync(patience))).ErrorCode);
    }

    [Fact]
    public void Pings_are_neither_too_many_nor_too_hasty()
    {
        try
        {
            // Less than 15 seconds is raised to 15, while 20 is kept. Zero is reached through
            // DisablePing, and a timeout of 10 becomes 30.
            RpcClientBySignalROptions.PingInterval = TimeSpan.FromSeconds(10);
            Assert.Equal(15, RpcClientBySignalROptions.PingInterval.TotalSeconds);
            RpcClientBySignalROptions.PingInterval = TimeSpan.FromSeconds(20);
            Assert.Equal(20, RpcClientBySignalROptions.PingInterval.TotalSeconds);
            RpcClientBySignalROptions.DisablePing();
            Assert.Equal(TimeSpan.Zero, RpcClientBySignalROptions.PingInterval);
            RpcClientBySignalROptions.PingTimeoutInterval = TimeSpan.FromSeconds(10);
            Assert.Equal(30, RpcClientBySignalROptions.PingTimeoutInterval.TotalSeconds);
        }
        finally
        {
            RpcClientBySignalROptions.PingInterval = TimeSpan.FromSeconds(15);
        }
    }

    /// <summary>
    /// Returns a client that is certainly connected; the caller disposes it. Without a context it
    /// gets one that isn't smart, so a lost link isn't mended behind the test's back.
    /// </summary>
    private static async Task<IRpcClient> Connect(string url, IRpcClientContext? context = null)
    {
        var client = KXRpcBySignalRFacade.Create(context ?? new DummyRpcClientContext(smart: false), url);
        Assert.Equal(RpcClientStatus.Connected, await client.Connect().WaitAsync(patience));
        return client;
    }

    private sealed class TellingContext() : DummyRpcClientContext(smart: false)
    {
        public TaskCompletionSource Broken { get; } = new();

        /// <summary>
        /// TrySetResult tolerates being told more than once.
        /// </summary>
        public override void OnConnectionBroken(string? msg) => Broken.TrySetResult();
    }
}
