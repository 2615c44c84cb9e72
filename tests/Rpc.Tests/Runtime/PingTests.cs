using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using KXFrameWork.Net;

namespace Rpc.Tests.Runtime.Net;

public class IcmpPingTests
{
    [Fact]
    public void A_request_adds_up_and_is_read_back()
    {
        var message = new KXPing.IcmpMessage(8, 0, 0x1234, 0, [1, 2, 3]);
        Assert.Equal("0800BFEB341200000102", Convert.ToHexString(message.GetBytes())[..20]);
        Assert.Equal(0, KXPing.IcmpMessage.ComputeChecksum(message.GetBytes()));

        var copy = new KXPing.IcmpMessage([0, .. message.GetBytes()], 1, 11);
        Assert.Equal((0x1234, 3), (copy.Identifier, copy.Data.Length));
    }

    [Theory]
    [InlineData(0, 0, IPStatus.Success)]
    [InlineData(3, 1, IPStatus.DestinationHostUnreachable)]
    [InlineData(3, 5, IPStatus.BadRoute)]
    [InlineData(3, 6, IPStatus.Unknown)]
    [InlineData(11, 1, IPStatus.TtlReassemblyTimeExceeded)]
    [InlineData(11, 2, IPStatus.Unknown)]
    [InlineData(13, 0, IPStatus.Unknown)]
    public void An_answer_tells_what_happened(byte type, byte code, IPStatus status) =>
        Assert.Equal(status, new KXPing.IcmpMessage(type, code, 0, 0, []).IPStatus);

    /// <summary>Where the platform lets this program ping, the device answers itself; elsewhere the check says why not.</summary>
    [Fact]
    public void A_check_always_has_an_outcome()
    {
        (bool? Up, string Desc) result = default;
        KXPingHelper.CheckNetStatus((up, desc) => result = (up, desc), "127.0.0.1");
        if (MayPing())
            Assert.StartsWith("127.0.0.1 127.0.0.1 RTT[", result.Desc);
        Assert.Equal(MayPing(), result.Up);

        KXPingHelper.CheckNetStatus((up, desc) => result = (up, desc), "missing.invalid");
        Assert.False(result.Up);
        Assert.Throws<NotSupportedException>(() => new KXPing().Send(IPAddress.IPv6Loopback, 1, [], null));
    }

    [Fact]
    public void A_failure_is_told_in_the_words_of_the_socket()
    {
        var socket = new SocketException((int)SocketError.HostDown);
        Assert.StartsWith("HostDown ", KXPingHelper.TryGetSocketExceptionMsg(new Exception("outer", new Exception("inner", socket))));
        Assert.Equal("inner", KXPingHelper.TryGetSocketExceptionMsg(new Exception("outer", new Exception("inner"))));
    }

    private static bool MayPing()
    {
        try
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Raw, ProtocolType.Icmp);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}

public sealed class UdpPingTests : IDisposable
{
    private readonly int port = FreePort();
    private readonly UDPPingServerLite server;

    public UdpPingTests() => server = new UDPPingServerLite(port).Start();

    public void Dispose() => server.Stop();

    [Fact]
    public void Pings_are_numbered_timed_and_counted()
    {
        var client = new UDPPingClientLite("127.0.0.1", port, interval: 500, maxPingCount: 3, pingSize: 10, keepRecords: true).Start();
        Assert.True(client.CompletedEvent.WaitOne(10_000));

        Assert.Equal((3, 3, 0), (client.FinalStatus.SendCount, client.FinalStatus.RecvCount, client.FinalStatus.LostCount));
        var lines = client.Records!.Split("\r\n");
        Assert.Equal(["序列", "0", "1", "2", ""], lines.Select(line => line.Split(',')[0]));
        Assert.Equal((3, 96L), (server.Status.Count, server.Status.Bytes));
    }

    [Fact]
    public void A_run_ends_when_its_host_is_unknown_or_it_is_stopped()
    {
        var lost = new UDPPingClientLite("no.such.host.invalid", port, 1, 3, 32, keepRecords: false).Start();
        Assert.True(lost.CompletedEvent.WaitOne(30_000));

        var endless = new UDPPingClientLite("127.0.0.1", port, 1, int.MaxValue, 32, keepRecords: false).Start();
        endless.Stop();
        Assert.True(endless.FinalStatus.SendCount > 0);
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(20, 20)]
    [InlineData(100, 32)]
    public async Task Answers_are_never_longer_than_pings(int size, int answered)
    {
        using var client = new UdpClient("127.0.0.1", port);
        var ping = new byte[size];
        BinOp.EncodeInt(UDPPingClientLite.PROTOCAL_TAG, ping, 0);
        await client.SendAsync(ping);
        if (answered == 0)
        {
            await TaskG.WaitUntilAsync(() => server.Status.TrashCount == 1, pollDelay: 1, timeout: 10_000);
            return;
        }
        var answer = await client.ReceiveAsync().WaitAsync(TimeSpan.FromSeconds(10));
        Assert.Equal(ping[..answered], answer.Buffer);
    }

    [Fact]
    public void The_smallest_time_is_never_zero()
    {
        var status = new UDPPingClientLite.PingStatus();
        Assert.Equal(0, status.LostPer);
        foreach (var rtt in (int[])[0, 5, 7])
            status.NewRTT(rtt);
        Assert.Equal((5, 7), (status.RTTMin, status.RTTMax));
    }

    [Fact]
    public void Slots_are_given_in_order_until_none_is_left()
    {
        var slots = new UDPPingServer(port, maxSlot: 2);
        Assert.True(slots.StartNewJob(out _, out var first, out _, out _));
        Assert.True(slots.StartNewJob(out _, out var second, out _, out _));
        Assert.False(slots.StartNewJob(out var alive, out var none, out var secret, out var there));
        Assert.Equal((0, 1, 2, -1, 0, port), (first, second, alive, none, secret, there));
    }

    private static int FreePort()
    {
        using var any = new UdpClient(0);
        return ((IPEndPoint)any.Client.LocalEndPoint!).Port;
    }
}

public class MTUPeekerTests
{
    [Theory]
    [InlineData(9999, IPStatus.TimedOut, "MTU=1500, RTT=1500, TTL=64", 6)]
    [InlineData(1460, IPStatus.TimedOut, "MTU=1460, RTT=1460, TTL=64", 6)]
    [InlineData(1000, IPStatus.TimedOut, "MTU=576, RTT=0, TTL=0", 3)]
    [InlineData(1000, IPStatus.PacketTooBig, "MTU=576, RTT=0, TTL=0", 1)]
    public void It_goes_up_to_the_largest_that_arrives(int limit, IPStatus failure, string result, int pings)
    {
        var sent = 0;
        Assert.Equal(result, MTUPeeker.Get("host", 3, size =>
        {
            sent++;
            return size <= limit ? (IPStatus.Success, size, 64) : (failure, 0, 0);
        }).ToString());
        Assert.Equal(pings, sent);
    }

    [Fact]
    public void An_area_names_each_place_once()
    {
        var location = new IPLocation138 { ret = "ok", data = ["中国", "上海", "上海", " ", "浦东", "电信"] };
        Assert.Equal("中国/上海/浦东", location.Area());
        location.ret = "err";
        Assert.Equal("ERR", location.Area());
    }
}
