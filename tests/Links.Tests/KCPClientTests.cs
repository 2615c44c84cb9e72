/*
 * Tests whole links against a RoomServer in the same process: the statuses they go through, the
 * order of messages under loss, time-outs, a late server and the growth of datagrams. Most tests
 * build a Room, a server over it and a link, steer the link from its Event handler, and then await
 * its end with a time limit. Room echoes what it gets and keeps the players that have joined, so a
 * test can look at both ends. The fault tests at the end change static options that the whole
 * process shares, so they run in a collection without parallel runs and set the options back.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using RoomPeer;
using static KXFrameWork.Net.KCPGlobalOptions;
using static KXFrameWork.Net.PlayerLinkStatus;

namespace Links.Tests;

public class KCPClientTests
{
    /// <summary>
    /// Bounds each wait, so that a link that hangs fails its test instead of blocking the run. It
    /// must stay longer than the time-outs the tests wait for.
    /// </summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    /// <summary>
    /// Each story runs on both kinds of link at the same time, with a room and a server of its own
    /// for each, and must give the same statuses and exit message.
    /// </summary>
    [Theory]
    [InlineData("accept", "正常退出", InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData("refuse", "正常退出", InConnect, ConnectRefused, Closing1, Closing2, Disconnected)]
    [InlineData("abandon", "正常退出", InConnect, ConnectAbandoned, Closing1, Closing2, Disconnected)]
    [InlineData("can't send", "DoSendToKCP_SENDTHREAD 出现异常", InConnect, Connected, InnerException)]
    [InlineData("server closes", "正常退出", InConnect, Connected, Closing2, Disconnected)]
    [InlineData("force", "被强制终止", InConnect, Connected, Disconnected)]
    [InlineData("silent", "超时", InConnect, TimedOut)]
    [InlineData("validator throws", "调用 HandShakeValidator 出现异常。", InConnect, CallbackException)]
    [InlineData("handler throws", "调用Event回调出现异常。", InConnect, Connected, CallbackException)]
    [InlineData("closed before", "在没有启动连接前就被外界关闭了。", StoppedBeforeStarted)]
    [InlineData("bad address", "出现异常。", InnerException)]
    public Task A_link_goes_through_these_statuses(string story, string exitMessage, params PlayerLinkStatus[] statuses) => Task.WhenAll(
        Goes_through_these_statuses(threaded: true, story, exitMessage, statuses), Goes_through_these_statuses(threaded: false, story, exitMessage, statuses));

    private static async Task Goes_through_these_statuses(bool threaded, string story, string exitMessage, PlayerLinkStatus[] statuses)
    {
        var room = new Room { Accepts = story != "refuse" };
        using var server = new RoomServer(room) { Passes = () => story != "silent" };
        // Only the silent story has to sit out the link's own time-out, so it gets a short one,
        // well within the 20 seconds the test waits.
        var link = TestLink.New(threaded, patience: story == "silent" ? 2u : 10u);
        var refusal = "";
        link.RefusedEvent += (_, data, offset, size) => refusal = Encoding.UTF8.GetString(data, offset, size);
        var seen = new List<PlayerLinkStatus>();
        // The status is noted before anything can throw, so a handler that throws at Connected has
        // still seen Connected.
        link.Event += (_, status) =>
        {
            seen.Add(status);
            if (status != Connected)
                return;
            if (story == "handler throws")
                throw new InvalidOperationException();
            if (story == "can't send")
            {
                // The switch has to be on before Send, as it is the sending of this one byte that
                // shall fail.
                link.SimuSendInnerException = true;
                link.Send([1], 0, 1, false, false);
            }
            else if (story == "force")
                link.CloseForcefully("");
            else if (story == "server closes")
                room.Players.Single().Close();
            else
                link.CloseGracefully();
        };
        // Closing before RunAsync must not be forgotten: the run then ends at once as
        // StoppedBeforeStarted and never gets to InConnect.
        if (story == "closed before")
            link.CloseGracefully();

        // The lone brace is JSON that breaks off, so reading the address fails. The last argument
        // validates the server's reply: false abandons the connection, and an exception ends it as
        // CallbackException.
        await link.RunAsync(
            story == "bad address" ? "{" : Address(server), 1, [1, 2], (_, _, _) => story switch
            {
                "abandon" => false,
                "validator throws" => throw new InvalidOperationException(),
                _ => true,
            }).WaitAsync(patience);

        Assert.Equal(statuses, link.StatusHistory);
        // A handler that throws isn't called again.
        Assert.Equal(story == "handler throws" ? statuses[..^1] : statuses, seen);
        // Contains, because the exit message may hold more than this text.
        Assert.Contains(exitMessage, link.ExitMessage, StringComparison.Ordinal);
        Assert.Equal(story == "refuse" ? "满" : "", refusal);
        // After the end, Send reports failure by its result and doesn't throw, whatever the link
        // died of.
        Assert.False(link.Send([1], 0, 1, false, false));
        // A forced close is left out, since the room may go on holding that player until it misses
        // him.
        if (statuses[^1] == Disconnected && story != "force")
            Assert.Empty(room.Players);
    }

    [Fact]
    public async Task Messages_come_back_in_order_though_datagrams_get_lost()
    {
        // The seed fixes the sequence of draws, though not which datagram meets which draw, as
        // that depends on the threads.
        var random = new Random(5);
        var room = new Room();
        using var server = new RoomServer(room)
        {
            Passes = () =>
            {
                // Random isn't thread-safe, and datagrams may be checked on several threads. One
                // value in ten, the 0, loses the datagram.
                lock (random)
                    return random.Next(10) > 0;
            },
        };
        // Messages 9, 49, 89, 129 and 169 have 65,536 bytes, the largest size Send takes; the
        // others have i + 1. The random filling hardly compresses, so number 100 is replaced by
        // zeros afterwards.
        var sent = Enumerable.Range(0, 200).Select(i => new byte[i % 40 == 9 ? 65_536 : i + 1]).ToArray();
        Array.ForEach(sent, random.NextBytes);
        // One that compresses.
        sent[100] = new byte[30_000];
        var received = new ConcurrentQueue<byte[]>();
        var all = new TaskCompletionSource();
        var joined = new TaskCompletionSource();

        var link = KCPClientFactory.CreateSync(7, "", (_, data, offset, size) =>
        {
            // Copies the slice out, so the comparison at the end doesn't depend on what becomes of
            // the link's buffer.
            received.Enqueue(data.AsSpan(offset, size).ToArray());
            // Messages come one after another, so the count equals 200 just once. A second
            // SetResult would throw.
            if (received.Count == sent.Length)
                all.SetResult();
        });
        link.UserName = "阿青";
        link.Event += (_, status) =>
        {
            if (status == Connected)
                joined.SetResult();
        };
        var ended = new TaskCompletionSource<PlayerLinkStatus>();
        link.Connect(Address(server), 3, [1, 2], null, (_, status) => ended.SetResult(status));
        await joined.Task.WaitAsync(patience);
        // On a busy machine the room may have missed him by the time that all has come.
        var player = room.Players.Single();

        // Lets the whole burst queue up with flushing suspended. It has to be switched back before
        // the wait for the echoes.
        link.SuspendFlush = true;
        foreach (var message in sent)
            Assert.True(link.Send(message, 0, message.Length, false, zip: message.Length > 1024));
        link.SuspendFlush = false;
        await all.Task.WaitAsync(patience);
        Assert.Equal(sent, received);
        Assert.Equal("阿青", player.UserName);
        // Too much for a link, and no reason for the caller to fail.
        Assert.False(link.Send(new byte[65_537], 0, 65_537, false, false));

        // Only after the echoes are all in, for the graceful close ends the link, and nothing may
        // be left in SendingSize then.
        link.CloseGracefully();
        Assert.Equal(Disconnected, await ended.Task.WaitAsync(patience));
        Assert.Equal(0, link.SendingSize);
    }

    [Fact]
    public async Task A_room_misses_a_player_as_long_as_his_link_would_miss_it()
    {
        var room = new Room();
        using var server = new RoomServer(room);
        // The first link has a patience of 2, the second the default, which the room sees as
        // LazySeconds "10".
        KCPClientAbstract[] links = [TestLink.New(patience: 2, name: 1), TestLink.New(threaded: false, name: 2)];
        var runs = Array.ConvertAll(links, link => link.RunAsync(Address(server), (byte)link.DisplayName, [], null));
        // The links must not be cut before the room holds their key-value data, or it couldn't
        // know how long to wait for each.
        await Until(() => room.Players.Count(static player => player.KVDict.Count > 0) == 2);
        foreach (var link in links)
            link.CloseForcefully("");
        await Task.WhenAll(runs).WaitAsync(patience);
        // A forced close leaves both players in the room for now. The one with the short patience
        // must go first, and the other must still be there when the count is 1.
        await Until(() => room.Players.Count == 1);
        Assert.Equal("10", room.Players.Single().KVDict["LazySeconds"]);
    }

    /// <summary>
    /// With now = 1000, a due time of 1050 gives 50, and one that has passed gives 0. 5000 would
    /// give 4000 and is capped at 2000. When nothing is due the cap applies too, but in Closing2
    /// the sleep is only 1000, so that the end isn't overslept.
    /// </summary>
    [Theory]
    [InlineData(1050, Connected, 50)]
    [InlineData(900, Connected, 0)]
    [InlineData(5000, Connected, 2000)]
    [InlineData(KCPLib.Never, Connected, 2000)]
    [InlineData(KCPLib.Never, Closing2, 1000)]
    public void A_link_sleeps_until_something_is_due(uint due, PlayerLinkStatus status, int expected) =>
        Assert.Equal(expected, Utils.CalcTimeOut(due, now: 1000, min: 0, max: 2000, status));

    [Fact]
    public async Task A_link_waits_for_a_server_that_starts_later()
    {
        int port;
        using (var probe = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp))
        {
            // Port 0 lets the system choose a free port. The probe is disposed before the link
            // starts, so nobody listens there until the server binds to it.
            probe.Bind(new IPEndPoint(IPAddress.Loopback, 0));
            port = ((IPEndPoint)probe.LocalEndPoint!).Port;
        }
        var link = TestLink.New();
        var joined = new TaskCompletionSource();
        link.Event += (_, status) =>
        {
            if (status == Connected)
                joined.SetResult();
        };
        var run = link.RunAsync(JsonSerializer.Serialize(new SimpleServerEndPoint("localhost", (ushort)port)), 1, [], null);
        // Its first datagrams find nobody.
        await Task.Delay(300);
        // Still InConnect after 300 ms: datagrams to a port where nobody listens must not end the
        // link.
        await Until(() => link.Status == InConnect);

        using var server = new RoomServer(new Room(), port);
        await joined.Task.WaitAsync(patience);
        link.CloseForcefully("");
        await run.WaitAsync(patience);
    }

    [Fact]
    public async Task A_link_finds_out_how_large_its_datagrams_may_be()
    {
        // A static option for the whole process, so the finally block has to turn it off again
        // even if an assertion fails.
        KCPGlobalOptions.EnableMTUPing = true;
        try
        {
            using var server = new RoomServer(new Room());
            var link = TestLink.New();
            var run = link.RunAsync(Address(server), 1, [], null);
            // Secret is no KCPLib until the link has its engine, which the null case covers. The
            // loop polls for up to 1000 * 10 ms until the size has left its default.
            for (var i = 0; i < 1000 && (link.Secret as KCPLib)?.UDPMTU is null or KCPLib.UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT; i++)
                await Task.Delay(10);
            Assert.InRange(((KCPLib)link.Secret!).UDPMTU, 509, KXUDPPingHelperConfig.MTUPeekEnd);
            link.CloseForcefully("");
            await run.WaitAsync(patience);
        }
        finally
        {
            KCPGlobalOptions.EnableMTUPing = false;
        }
    }

    private static string Address(RoomServer server) =>
        JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port));

    private static async Task Until(Func<bool> happened)
    {
        // The condition is checked before the first delay, so one that already holds returns at
        // once. Otherwise it is polled about every 10 ms and the assertion fails after 20 seconds.
        for (var start = Stopwatch.GetTimestamp(); !happened(); await Task.Delay(10))
            Assert.True(Stopwatch.GetElapsedTime(start) < patience);
    }

    /// <summary>Sends back what it gets.</summary>
    private sealed class Room : IRoom
    {
        /// <summary>
        /// Used as a set: the keys are the players and the value means nothing. It is concurrent
        /// because the server changes it while the test reads it.
        /// </summary>
        private readonly ConcurrentDictionary<RoomPlayer, bool> players = [];

        public bool Accepts { get; init; } = true;
        public ICollection<RoomPlayer> Players => players.Keys;

        public bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply)
        {
            // The player is added before the answer goes out, so a test finds him here as soon as
            // its link is Connected.
            if (Accepts)
                players[player] = true;
            reply = Accepts ? [] : "满"u8.ToArray();
            return Accepts;
        }

        public void Receive(RoomPlayer player, ReadOnlySpan<byte> message) => player.Send(message);
        /// <summary>
        /// TryRemove, so that a player who was refused and never added does no harm.
        /// </summary>
        public void Left(RoomPlayer player) => players.TryRemove(player, out _);
    }
}

/// <summary>A simulated fault is for whichever link comes first.</summary>
[CollectionDefinition(nameof(FaultTests), DisableParallelization = true)]
[Collection(nameof(FaultTests))]
public sealed class FaultTests : IDisposable
{
    private readonly int wait = ExitWaitAfterClosing2;

    /// <summary>
    /// Shortens the wait for each case, since xUnit builds a new instance every time. Dispose puts
    /// back what the field had read before.
    /// </summary>
    public FaultTests() => ExitWaitAfterClosing2 = 100;

    public void Dispose() => ExitWaitAfterClosing2 = wait;

    [Theory]
    [InlineData(nameof(SimuUdpSendExcetionClient), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpTrashPacketClient), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpSendExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpTrashPacketServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUDPThreadExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuDispatchThreadExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuProcessNewSessionExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPUpDataFormatErrorServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPUpDataTypeErrorServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPLibInputExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuKCPLibUpdateExceptionServer), InConnect, Connected, Closing1, Closing2, Disconnected)]
    [InlineData(nameof(SimuUdpReceiveExceptionClient), InConnect, ReceiveFail)]
    [InlineData(nameof(SimuKCPLibInputExceptionClient), InConnect, InnerException)]
    [InlineData(nameof(SimuKCPLibUpdateExceptionClient), InConnect, InnerException)]
    [InlineData(nameof(SimuKCPUpDataFormatErrorClient), InConnect, DataError)]
    [InlineData(nameof(SimuKCPUpDataTypeErrorClient), InConnect, DataError)]
    public async Task A_fault_happens_once_and_ends_no_link_that_can_go_on(string fault, params PlayerLinkStatus[] statuses)
    {
        // Looks the static property up by name, as attributes can only carry constants. With
        // nameof, a renamed switch breaks the build and not the run.
        var option = typeof(KCPGlobalOptions).GetProperty(fault)!;
        using var server = new RoomServer(new Mirror());
        option.SetValue(null, true);
        try
        {
            var (history, trash) = await Run(server);
            Assert.Equal(statuses, history);
            // Only trash sent by the client's own switch may show up in the link's trash counter.
            // Trash on the server's side must leave it at 0.
            Assert.Equal(fault == nameof(SimuUdpTrashPacketClient), trash > 0);
            Assert.Equal(fault.Contains("Trash", StringComparison.Ordinal), option.GetValue(null));
        }
        finally
        {
            option.SetValue(null, false);
        }
        // A second link without the fault proves that the server itself has outlived it.
        Assert.Equal(Disconnected, (await Run(server)).History[^1]);
    }

    /// <summary>Whoever sends, gathers and closes at once: the link ends in order, and gives back what it took.</summary>
    /// <param name="callbacks">How datagrams come to a link with a thread of its own.</param>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public async Task Many_threads_may_close_a_link_while_others_send(bool threaded, bool callbacks)
    {
        (UDPClientSyncUDPAsync, var rented) = (callbacks, SmartBuffer.RentedNow);
        try
        {
            using var server = new RoomServer(new Mirror());
            // Twelve links share one server. Rounds 0, 4 and 8 don't wait for the handshake, so
            // their links may be closed even before they have started.
            await Task.WhenAll(Enumerable.Range(0, 12).Select(round => Task.Run(async () =>
            {
                var link = TestLink.New(threaded);
                var run = link.RunAsync(Address(server));
                // Some are closed while they greet the server.
                while (round % 4 > 0 && link.Status is NULL or InConnect)
                    await Task.Delay(1);
                Parallel.For(0, 8, thread =>
                {
                    for (var i = 0; i < 300; i++)
                    {
                        link.SuspendFlush = i % 3 != 0;
                        // The status may change between this check and Send, so Send has to bear a
                        // link that is closing.
                        if (link.Status == Connected)
                            link.Send(new byte[2000], 0, 2000, false, zip: i % 5 == 0);
                        // Even threads close gracefully and odd ones by force, the latter only in
                        // even rounds. In round 2, thread 2 closes gracefully at step 4 and thread
                        // 3 by force at step 6.
                        if (i == thread * round && thread % 2 == 0)
                            link.CloseGracefully();
                        else if (i == thread * round && round % 2 == 0)
                            link.CloseForcefully("");
                    }
                });
                await run.WaitAsync(TimeSpan.FromSeconds(20));
                // Whichever close wins, no error status may come out of the race.
                Assert.Contains(link.Status, new[] { StoppedBeforeStarted, Disconnected });
            })));
        }
        finally
        {
            UDPClientSyncUDPAsync = true;
        }
        for (var i = 0; i < 500 && SmartBuffer.RentedNow != rented; i++)
            await Task.Delay(10);
        // Equal to the count from before the links, so a buffer that is never given back fails
        // here, as does one given back twice.
        Assert.Equal(rented, SmartBuffer.RentedNow);
    }

    private static string Address(RoomServer server) =>
        JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port));

    private static async Task<(PlayerLinkStatus[] History, int Trash)> Run(RoomServer server)
    {
        var link = TestLink.New();
        link.Event += (_, status) =>
        {
            if (status == Connected)
                link.CloseGracefully();
        };
        // The history is read only after the run has ended, when the last status is in it.
        await link.RunAsync(Address(server)).WaitAsync(TimeSpan.FromSeconds(20));
        return ([.. link.StatusHistory], link.TrashBW.CountAll);
    }
}
