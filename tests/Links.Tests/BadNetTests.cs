/*
 * Runs links against a RoomServer through BadNet, a UDP relay that asks a callback what becomes of
 * each datagram. The tests close a link at a chosen datagram, damage the traffic at random, and
 * send from many threads at once. Talk starts a link and keeps it busy until it ends, then returns
 * its last status. Within one BadNet the callback runs under a lock, so the state that a test's
 * callback keeps for its own relay needs none; what several relays share does.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using RoomPeer;

namespace Links.Tests;

public class BadNetTests
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(40);

    /// <summary>
    /// Forty links run side by side, each closed at a different datagram, counted over both
    /// directions. Talk keeps sending, so the later numbers are reached too.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public Task A_link_can_be_closed_at_any_moment(bool forcefully) => Task.WhenAll(Enumerable.Range(0, 40).Select(async moment =>
    {
        using var server = new RoomServer(new Mirror());
        // Moments 0 and 1 of each four are threaded, 2 and 3 are not, so both ways meet even and
        // odd moments.
        var link = TestLink.New(threaded: moment % 4 < 2);
        var count = 0;
        using var net = new BadNet(server, datagram =>
        {
            // Compared before it is raised, so moment 0 closes at the very first datagram. That
            // datagram still travels on.
            if (count++ == moment)
                Close();
            return datagram;
        });
        // The moment stands on both sides only so that a failure tells which one it was.
        Assert.Equal((moment, PlayerLinkStatus.Disconnected), (moment, await Talk(link, net)));

        void Close()
        {
            if (forcefully)
                link.CloseForcefully("");
            else
                link.CloseGracefully();
        }
    }));

    /// <summary>The check byte finds most damage and not all, so a link may end early. It always ends, and the room stays.</summary>
    [Fact]
    public async Task Datagrams_may_come_late_cut_changed_twice_for_others_or_not_at_all()
    {
        // Shared by all sixty relays, each with a lock of its own, so it has to be a concurrent
        // queue.
        var everybodys = new ConcurrentQueue<byte[]>();
        using var server = new RoomServer(new Mirror());
        await Task.WhenAll(Enumerable.Range(0, 60).Select(async seed =>
        {
            // The seed makes each link's sequence of draws repeatable. BadNet's lock keeps the two
            // directions from using it at the same time.
            var random = new Random(seed);
            byte[]? late = null;
            using var net = new BadNet(server, datagram =>
            {
                var at = random.Next(datagram.Length);
                // A copy, because some cases below change the array in place.
                everybodys.Enqueue([.. datagram]);
                // Cases 0 to 6 come up once in twenty each; the other 13 of 20 let the datagram
                // pass unchanged.
                switch (random.Next(20))
                {
                    // Swaps this datagram with the one held back. The first time none is held, so
                    // nothing arrives; the next time the older one arrives and the newer one is
                    // held.
                    case 5:
                        (late, datagram) = (datagram, late);
                        return datagram;
                    case 6:
                        return everybodys.ElementAt(random.Next(everybodys.Count));
                    case 0:
                        return null;
                    case 1:
                        return datagram[..at];
                    case 2:
                        // Never zero, since XOR with zero would leave the byte as it was.
                        datagram[at] ^= (byte)random.Next(1, 256);
                        return datagram;
                    case 3:
                        random.NextBytes(datagram.AsSpan(at));
                        return datagram;
                    case 4:
                        // One datagram of double length, not two datagrams.
                        return [.. datagram, .. datagram];
                    default:
                        return datagram;
                }
            });
            var link = TestLink.New(threaded: seed % 2 == 0, patience: 5, (uint)seed);
            // The link stays up for half a second after it has connected, so that the damage also
            // hits an established connection.
            link.Event += (one, status) =>
            {
                if (status == PlayerLinkStatus.Connected)
                    Task.Delay(500).ContinueWith(_ => link.CloseGracefully(), TaskScheduler.Default);
            };
            // Damage can end a link in more than one way, so only being dead is asked for, not a
            // particular status.
            Assert.True((await Talk(link, net)).IsDead());
        }));
        // A clean link through an honest relay shows that the room still serves after all that.
        var after = TestLink.New();
        after.Event += (_, status) =>
        {
            if (status == PlayerLinkStatus.Connected)
                after.CloseGracefully();
        };
        Assert.Equal(PlayerLinkStatus.Disconnected, await Talk(after, new(server, static datagram => datagram)));
    }

    [Fact]
    public async Task Many_threads_may_send_at_once()
    {
        const int Threads = 8, Messages = 500;
        using var server = new RoomServer(new Mirror());
        using var net = new BadNet(server, static datagram => datagram);
        var (joined, all) = (new TaskCompletionSource(), new TaskCompletionSource());
        var got = new ConcurrentQueue<(int Thread, int Number)>();
        // The data start at offset, not at 0. They have the layout written below: a byte for the
        // thread, then four for the number.
        var link = TestLink.New(received: (_, data, offset, _) =>
        {
            got.Enqueue((data[offset], BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(offset + 1))));
            if (got.Count == Threads * Messages)
                all.SetResult();
        });
        link.Event += (_, status) =>
        {
            if (status == PlayerLinkStatus.Connected)
                joined.SetResult();
        };
        var run = link.RunAsync(Address(net), 1, [], null);
        await joined.Task.WaitAsync(patience);
        Parallel.For(0, Threads, new() { MaxDegreeOfParallelism = Threads }, thread =>
        {
            // From 5 bytes for thread 0 to 705 for thread 7; five is the least that holds thread
            // and number.
            var message = new byte[5 + thread * 100];
            message[0] = (byte)thread;
            for (var i = 0; i < Messages; i++)
            {
                BinaryPrimitives.WriteInt32LittleEndian(message.AsSpan(1), i);
                // Four messages in five are sent with flushing suspended, and the fifth lets them
                // go. The switch belongs to the link, so the threads also turn it for each other.
                link.SuspendFlush = i % 5 != 4;
                Assert.True(link.Send(message, 0, message.Length, false, zip: i % 2 == 0));
            }
            // Cleared at the end, so that the last messages aren't held back.
            link.SuspendFlush = false;
        });
        await all.Task.WaitAsync(patience);
        // Numbers must arrive in order within each thread, while threads may mix freely. Both the
        // queue and GroupBy keep the order of arrival.
        foreach (var thread in got.GroupBy(static one => one.Thread))
            Assert.Equal(Enumerable.Range(0, Messages), thread.Select(static one => one.Number));
        link.CloseForcefully("");
        await run.WaitAsync(patience);
        // Closing has to leave nothing counted as still being sent.
        Assert.Equal(0, link.SendingSize);
    }

    /// <summary>A message each few milliseconds, until the link ends.</summary>
    private static async Task<PlayerLinkStatus> Talk(KCPClientAbstract link, BadNet net)
    {
        var run = link.RunAsync(Address(net), 1, [1, 2], null);
        var message = new byte[700];
        while (!run.IsCompleted)
        {
            // The link may close between this look and the Send, so the result of Send is ignored.
            if (link.Status == PlayerLinkStatus.Connected)
                link.Send(message, 0, message.Length, false, false);
            // Wakes after 5 ms or as soon as the link ends, whichever comes first.
            await Task.WhenAny(run, Task.Delay(5)).WaitAsync(patience);
        }
        return link.Status;
    }

    /// <summary>
    /// Names the relay's port instead of the room's, which is what leads the link through BadNet.
    /// </summary>
    private static string Address(BadNet net) => JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)net.Port));
}

/// <summary>Stands between one link and its room, and does to their datagrams what it is told.</summary>
internal sealed class BadNet : IDisposable
{
    /// <summary>
    /// The link talks to near, and the room sees far as its client.
    /// </summary>
    private readonly Socket near = Loopback(), far = Loopback();
    /// <summary>
    /// Also the object that both directions lock on.
    /// </summary>
    private readonly Func<byte[], byte[]?> fate;
    /// <summary>
    /// Set by the first datagram from the link. The room answers only what has reached it, so this
    /// is known before anything has to go back.
    /// </summary>
    private EndPoint? client;

    /// <param name="fate">What arrives of a datagram; null when it is lost. One at a time.</param>
    public BadNet(RoomServer server, Func<byte[], byte[]?> fate)
    {
        this.fate = fate;
        // The target is looked up for each datagram, because the client's address isn't known yet
        // when the loops start.
        _ = Carry(near, () => (far, server.EndPoint));
        _ = Carry(far, () => (near, client!));
    }

    public int Port => ((IPEndPoint)near.LocalEndPoint!).Port;

    /// <summary>
    /// Closing the sockets makes the waiting receives throw, and that ends both loops.
    /// </summary>
    public void Dispose()
    {
        near.Dispose();
        far.Dispose();
    }

    private static Socket Loopback()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return socket;
    }

    private async Task Carry(Socket from, Func<(Socket, EndPoint)> way)
    {
        var datagram = new byte[2048];
        // The try is inside the loop, so an error over one datagram doesn't stop the relay.
        while (true)
            try
            {
                var got = await from.ReceiveFromAsync(datagram, new IPEndPoint(IPAddress.Any, 0)).ConfigureAwait(false);
                // Later ones may be the link's pings, which have a socket of their own.
                if (from == near)
                    client ??= got.RemoteEndPoint;
                byte[]? arrives;
                // The range makes a copy of the bytes received, so the callback may keep or change
                // it while the buffer is used again.
                lock (fate)
                    arrives = fate(datagram[..got.ReceivedBytes]);
                var (socket, to) = way();
                if (arrives is not null)
                    socket.SendTo(arrives, to);
            }
            catch (ObjectDisposedException)
            {
                return;
            }
            catch (SocketException)
            {
                // The other side is gone, or this one.
                if (from.SafeHandle.IsClosed)
                    return;
            }
    }
}
