/*
 * Tests the KCPLib engine without sockets or real time: the clock is a delegate, and outgoing
 * datagrams are handed to a callback that the test connects to the other engine. SimulatedNet does
 * this for two engines, with seeded loss, doubling and jitter, and jumps its clock from one due
 * time to the next. Tests that need an exact datagram, a fixed clock or a chosen loss wire their
 * engines by hand instead. In both cases an engine gets on only by calls: Update sends what is due
 * and reports when it wants to be called again, Input takes a datagram, and Recv hands out
 * complete messages.
 */
using System.Buffers.Binary;

namespace Links.Tests;

public class KCPLibTests
{
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(30, 10, 0.02, 0.02)]
    [InlineData(100, 80, 0.1, 0.1)]
    [InlineData(20, 300, 0.4, 0.3)]
    public void Each_message_arrives_once_and_in_order(int delay, int jitter, double loss, double doubling)
    {
        // Servers of all threads share their idle segments.
        Parallel.For(0, 25, seed =>
        {
            // Each seed has its own net and random numbers, so a failure can be repeated from its
            // seed although the seeds run in parallel.
            using var net = new SimulatedNet(seed, delay, jitter, loss, doubling);
            var random = new Random(seed);
            // Keyed by the receiver: the queue holds what that engine has still to deliver. A lost
            // or swapped message fails the comparison, and a doubled one does too, or finds the
            // queue empty.
            var sent = new Dictionary<KCPLib, Queue<byte[]>> { [net.Client] = new(), [net.Server] = new() };
            net.Received = (at, message) => Assert.Equal(sent[at].Dequeue(), message);
            for (ushort i = 0; i < 100; i++)
            {
                // Now and then one of as many fragments as there can be.
                var message = new byte[i % 50 == 7 ? 255 * 477 : random.Next(1, 2000)];
                random.NextBytes(message);
                var (from, to) = random.Next(2) == 0 ? (net.Client, net.Server) : (net.Server, net.Client);
                // Queued before Send, so the expected message is there whenever the other side
                // delivers.
                sent[to].Enqueue(message);
                from.Send(message, i);
                net.RunTo(net.Now + (uint)random.Next(60));
            }
            // Runs until neither engine has anything due and no datagram is on the way. The limit
            // is one below Never because RunTo stops only at a due time beyond its limit.
            net.RunTo(KCPLib.Never - 1);
            Assert.All(sent.Values, Assert.Empty);
            Assert.True(net.Client.Idle() && net.Server.Idle());
            Assert.Equal((0, 0), (net.Client.SendingDataSize, net.Server.SendingDataSize));
        });
    }

    /// <summary>25 messages a second, as a battle has them.</summary>
    [Theory]
    [InlineData(30, 5, 0.02, 40, 125)]
    [InlineData(60, 0, 0, 60, 60)]
    [InlineData(100, 20, 0.05, 130, 550)]
    public void A_battle_stays_swift_when_datagrams_get_lost(int delay, int jitter, double loss, uint median, uint most)
    {
        using var net = new SimulatedNet(seed: 1, delay, jitter, loss, doubling: 0);
        var times = new List<uint>();
        // The first four bytes carry the time of sending, so the difference is the whole delay,
        // including any repeats and the wait for earlier messages.
        net.Received = (_, message) => times.Add(net.Now - BinaryPrimitives.ReadUInt32LittleEndian(message));
        for (ushort i = 0; i < 20_000; i++)
        {
            var message = new byte[900];
            BinaryPrimitives.WriteUInt32LittleEndian(message, net.Now);
            net.Server.Send(message, i);
            net.RunTo(net.Now + 40);
        }
        times.Sort();
        // No message can be faster than the delay of the net. In the row without loss and jitter
        // both limits are 60, so the engine may not add a single millisecond. For 20,000 times the
        // second index is 19,800, the 99th percentile.
        Assert.InRange(times[times.Count / 2], (uint)delay, median);
        Assert.InRange(times[times.Count * 99 / 100], (uint)delay, most);
    }

    [Fact]
    public void A_long_run_takes_no_more_memory()
    {
        // One buffer for each side, made once, so that the wire itself doesn't allocate while
        // memory is measured. A second datagram in the same update overwrites the first.
        var wire = new byte[2][];
        var sizes = new int[2];
        var now = 1u;
        KCPLib Engine(int side)
        {
            wire[side] = new byte[KXUDPPingHelperConfig.MTUPeekEnd];
            var engine = new KCPLibEx(() => now, side == 0, (number, segments) =>
            {
                // Each seventh gets lost.
                sizes[side] = number % 7 == 3 ? 0 : segments.Length;
                segments.CopyTo(wire[side]);
            });
            engine.NoDelay(true, 0, 8, true);
            return engine;
        }
        using KCPLib client = Engine(0), server = Engine(1);
        var (message, read) = (new byte[60], new byte[60]);
        var arrived = 0;
        void Run(int rounds)
        {
            for (var i = 0; i < rounds; i++, now += 10)
            {
                client.Send(message, (ushort)i);
                // Without this, a side that sends nothing in this round would have its last
                // datagram delivered again.
                sizes[0] = sizes[1] = 0;
                client.Update(out _);
                if (sizes[0] > 0)
                    server.Input(wire[0].AsSpan(0, sizes[0]));
                while (server.Recv(read) > 0)
                    arrived++;
                server.Update(out _);
                if (sizes[1] > 0)
                    client.Input(wire[1].AsSpan(0, sizes[1]));
            }
        }
        // Warms up first, so that pools and lists have grown to their size before the measurement
        // starts.
        Run(2_000);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(20_000);
        // 65,536 bytes over 20,000 rounds are about three for each, so even one small object per
        // message would fail. The count is per thread, which works because everything here runs on
        // this one.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 65_536);
        // 22,000 messages were sent in all. Up to 100 may still be under way when the rounds end.
        Assert.InRange(arrived, 21_900, 22_000);
    }

    [Fact]
    public async Task A_sender_can_wait_until_there_is_room()
    {
        using var net = new SimulatedNet(seed: 1, delay: 30, jitter: 0, loss: 0, doubling: 0);
        var (engine, arrived) = (net.Client, 0);
        engine.OnDataRemovedFromSndBuf += size => arrived += size;
        engine.SndQueueLowEventThreshold = 5_000;
        for (ushort i = 0; i < 100; i++)
            engine.Send(new byte[engine.GoodStreamBatchSize / 65], i);
        // Nothing has been sent before the first update, so the queue holds all the data and both
        // sizes agree.
        var size = engine.SndQueueDataSize;
        Assert.Equal(engine.SendingDataSize, size);
        var low = engine.SndQueueLowEventAsync.WaitAsync();
        // 20 ms are less than the 30 ms one way, so no acknowledgement can be back and the waiter
        // must still wait.
        net.RunTo(net.Now + 20);
        Assert.False(low.IsCompleted);
        net.RunTo(KCPLib.Never - 1);
        Assert.True(await low);
        Assert.Equal((0, size), (engine.SndQueueDataSize, arrived));
        // Nobody waits for an engine that is gone: the signals before were taken by one waiter each.
        await engine.SndQueueLowEventAsync.WaitAsync();
        low = engine.SndQueueLowEventAsync.WaitAsync();
        // The net disposes this engine once more at the end of the test, so Dispose has to bear a
        // second call.
        engine.Dispose();
        Assert.True(await low);
    }

    [Fact]
    public void People_see_how_far_a_message_has_come()
    {
        var (datagrams, log) = (new List<byte[]>(), new LineLogger());
        using var client = new KCPLib(() => 1000, true, (_, segments) => datagrams.Add(segments.ToArray())) { DisplayName = 7, DisableCogWin = true };
        using var server = new KCPLib(() => 1000, false, (_, _) => { }) { DisplayName = 9, GetTraceLogger = () => log };
        // 1000 bytes become fragments of 477, 477 and 46. The last one shares its datagram with
        // the one-byte message, which makes four segments in three datagrams.
        client.Send(new byte[1000], 5);
        client.Send([1], 6);
        client.Update(out _);
        Assert.Equal((3, 4, "NA"), (datagrams.Count, client.SndBufCount, client.CurrentWaitAppSeqStr));

        server.Input(datagrams[0]);
        Assert.Equal("0000,1/3", server.CurrentRcvAppSeqStr);
        // The third datagram comes before the second, and comes twice. Its two segments wait for
        // the gap to close, and the copies are logged as Old and not buffered again.
        server.Input(datagrams[2]);
        server.Input(datagrams[2]);
        Assert.Equal((-1, -2, 2, 3u), (server.PeekSize(), server.Recv(new byte[1000]), server.RcvBufCount, server.BufferedMax));
        server.Input(datagrams[1]);
        Assert.Equal((1000, "0007?"), (server.PeekSize(), server.CurrentRcvAppSeqStr));
        // The number after the message's own counts the fragments still to follow: 2, 1, 0. The
        // lines are compared only up to four characters behind the caret.
        Assert.Equal(
            [
                "      >> SEGSR  S9[0477     appC_0005-2 snC_0000] ^5102",
                "      >> SEGSR  S9[0046     appC_0005-0 snC_0002] ^5100", "      >> SEGSR  S9[0001     appC_0006-0 snC_0003] ^5100",
                "      >> SEGSR  S9[0046     appC_0005-0 snC_0002]Old ^5100", "      >> SEGSR  S9[0001     appC_0006-0 snC_0003]Old ^5100",
                "      >> SEGSR  S9[0477     appC_0005-1 snC_0001] ම2 ^5101",
            ],
            log.Lines.Select(static line => line[..(line.IndexOf('^', StringComparison.Ordinal) + 5)]));
        // The second message had room, and isn't lost when the first one is read.
        Assert.Equal((1000, 1), (server.Recv(new byte[1000]), server.Recv(new byte[1])));
    }

    [Fact]
    public void A_reader_that_pauses_stops_the_sender_and_starts_it_again()
    {
        var now = 1u;
        var wire = new Queue<(bool ToServer, byte[] Segments)>();
        using var client = new KCPLib(() => now, true, (_, segments) => wire.Enqueue((true, segments.ToArray())));
        using var server = new KCPLib(() => now, false, (_, segments) => wire.Enqueue((false, segments.ToArray())));
        var hasLostReport = false;
        void Run(uint until)
        {
            for (; now < until; now += 10)
            {
                // Both engines update first, then the wire is emptied, so a datagram arrives in
                // the same step of 10 ms. What an engine sends later waits for the next step.
                client.Update(out _);
                server.Update(out _);
                while (wire.TryDequeue(out var one))
                    // The first report that there is room again gets lost: the sender has to ask.
                    if (!hasLostReport && !one.ToServer && one.Segments[0] == KCPLib.IKCP_CMD_WINS)
                        hasLostReport = true;
                    else
                        (one.ToServer ? server : client).Input(one.Segments);
            }
        }
        for (ushort i = 0; i < 200; i++)
            client.Send([(byte)i], i);
        Run(20_000);
        // Nobody has read so far, so the sender must have stopped with 100 to 140 of its 200
        // messages unfinished.
        Assert.InRange(client.WaitSnd, 100, 140);

        var read = new byte[1];
        for (var i = 0; i < 200; i++)
        {
            // Gives each message up to 300,000 simulated ms, in steps of 50. If none comes, Recv
            // fails the assertion below.
            for (var end = now + 300_000; server.PeekSize() < 0 && now < end;)
                Run(now + 50);
            Assert.Equal((1, (byte)i), (server.Recv(read), read[0]));
        }
        // Makes sure that the report really was lost, or the test would say nothing about the
        // sender asking.
        Assert.True(hasLostReport);
        // One more second lets the last acknowledgements arrive. Only then can the client be idle.
        Run(now + 1000);
        Assert.Equal(-1, server.Recv(read));
        Assert.True(client.Idle());
    }

    [Fact]
    public void A_further_acknowledgement_is_its_number_and_then_its_time()
    {
        byte[] data = [], acks = [];
        const uint now = 1000;
        using var sender = new KCPLib(() => now, true, (_, segments) => data = segments.ToArray()) { DisableCogWin = true };
        using var receiver = new KCPLib(() => now, false, (_, segments) => acks = segments.ToArray());
        sender.Send([1], 0);
        sender.Send([2], 1);
        sender.Update(out _);
        receiver.Input(data);
        receiver.Update(out _);
        // The last eight bytes are two little-endian numbers: 1 is the second segment's number,
        // and E8030000 is 0x3E8 = 1000, the time on the clock.
        Assert.Equal("01000000" + "E8030000", Convert.ToHexString(acks[^8..]));
    }

    [Fact]
    public void Damaged_segments_are_refused_or_harmless()
    {
        byte[] good = [];
        using var sender = new KCPLib(() => 1000, true, (_, segments) => good = segments.ToArray());
        sender.Send(new byte[100], 0);
        sender.Send(new byte[50], 1);
        sender.Update(out _);

        // Tries a cut at each length, from an empty datagram to one that lacks its last byte. 120
        // is the first segment: 100 bytes of data behind a header of 20.
        for (var at = 0; at < good.Length; at++)
        {
            using var receiver = new KCPLib(() => 1000, false, (_, _) => { });
            // A cut between the segments leaves a good one.
            if (at == 120)
                receiver.Input(good.AsSpan(0, at));
            else
                Assert.Throws<DataInvalidException>(() => receiver.Input(good.AsSpan(0, at)));

            // Flips the lowest bit, the highest bit and then all bits of one byte, for a new
            // receiver each time, so that no damage carries over.
            foreach (var bits in new byte[] { 1, 0x80, 0xFF })
            {
                var bad = good.ToArray();
                bad[at] ^= bits;
                using var other = new KCPLib(() => 1000, false, (_, _) => { });
                try
                {
                    other.Input(bad);
                }
                catch (DataInvalidException) { }
                other.Update(out _);
                // Changed data may be accepted, but a message can't grow beyond the 100 + 50 bytes
                // that were sent. -1 means that none is complete.
                Assert.InRange(other.PeekSize(), -1, 150);
            }
        }
    }

    [Fact]
    public void Datagrams_grow_to_what_the_client_takes()
    {
        using var net = new SimulatedNet(seed: 1, delay: 5, jitter: 0, loss: 0, doubling: 0);
        // Only 1472 takes effect: 600 would shrink the datagrams and 9000 is too large, and both
        // are ignored. The engine's MTU is then 1472 - 11 = 1461, and its MSS another 20 less,
        // 1441.
        net.Client.IncUDPPacketMTUTo(1472);
        net.Client.IncUDPPacketMTUTo(600);
        net.Client.IncUDPPacketMTUTo(9000);
        Assert.Equal((1461, 1441), (net.Client.MTU, net.Client.MSS));

        // The client's acknowledgement tells the server.
        net.Server.Send([1], 0);
        net.RunTo(100);
        Assert.Equal(1472, net.Server.UDPMTU);
    }
}

/// <summary>Two engines over a net that loses, doubles and reorders datagrams, on a clock that only this moves.</summary>
internal sealed class SimulatedNet : IDisposable
{
    private readonly Random random;
    /// <summary>
    /// Ordered by arrival time. Datagrams with the same time may come out in either order, as
    /// PriorityQueue doesn't keep the order of entry.
    /// </summary>
    private readonly PriorityQueue<(KCPLib To, byte[] Segments), uint> onTheWay = new();
    private readonly int delay, jitter;
    private readonly double loss, doubling;

    public SimulatedNet(int seed, int delay, int jitter, double loss, double doubling)
    {
        random = new(seed);
        (this.delay, this.jitter, this.loss, this.doubling) = (delay, jitter, loss, doubling);
        Client = Engine(clientSide: true);
        Server = Engine(clientSide: false);
    }

    public uint Now { get; private set; } = 1;
    public KCPLib Client { get; }
    public KCPLib Server { get; }
    /// <summary>
    /// Counts what the engines send, before loss and doubling: a lost datagram counts, and a
    /// doubled one counts once.
    /// </summary>
    public int Datagrams { get; private set; }
    public Action<KCPLib, byte[]> Received { get; set; } = (_, _) => { };

    /// <summary>Lets time pass, up to that moment, or until nothing is left to do.</summary>
    public void RunTo(uint end)
    {
        // Each round delivers what has arrived, lets both engines act on it, and then moves the
        // clock to the next event.
        while (true)
        {
            while (onTheWay.TryPeek(out _, out var at) && at <= Now)
            {
                var (to, segments) = onTheWay.Dequeue();
                to.Input(segments);
                // One datagram may complete several messages, so this reads until PeekSize turns
                // negative. An empty message has size 0 and still counts.
                while (to.PeekSize() is >= 0 and var size)
                {
                    var message = new byte[size];
                    to.Recv(message);
                    Received(to, message);
                }
            }
            Client.Update(out var next);
            Server.Update(out var other);
            next = Math.Min(next, other);
            // Looked at after the updates, since these may have put new datagrams on the way that
            // arrive before anything else is due.
            if (onTheWay.TryPeek(out _, out var arrival))
                next = Math.Min(next, arrival);
            if (next > end)
                break;
            // A due time that has already passed must not turn the clock back.
            Now = Math.Max(Now, next);
        }
        if (end != KCPLib.Never)
            Now = end;
    }

    public void Dispose()
    {
        Client.Dispose();
        Server.Dispose();
    }

    private KCPLibEx Engine(bool clientSide)
    {
        // The callback needs the engine that it belongs to, so the variable exists first. It is
        // filled by the time an update sends anything.
        KCPLibEx engine = null!;
        engine = new(() => Now, clientSide, (_, segments) =>
        {
            // Holds in every test that uses this net: an engine sends no empty datagram and none
            // above its own MTU.
            Assert.InRange(segments.Length, 1, engine.MTU);
            Datagrams++;
            // Doubling is drawn once, but loss and arrival for each copy, so one copy may get lost
            // and the other come late. With delay 100 and jitter 80, a copy takes 100 to 180 ms.
            for (var copies = random.NextDouble() < doubling ? 2 : 1; copies > 0; copies--)
                if (random.NextDouble() >= loss)
                    onTheWay.Enqueue(
                        (engine == Client ? Server : Client, segments.ToArray()),
                        Now + (uint)(delay + random.Next(jitter + 1)));
        });
        engine.NoDelay(true, 0, 8, true);
        engine.WndSize(64, 1024);
        engine.ACKFlushInterval = clientSide ? 5u : 0;
        return engine;
    }
}
