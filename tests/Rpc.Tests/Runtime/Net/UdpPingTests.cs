using System.Net;
using System.Net.Sockets;
using KXFrameWork.Net;

namespace Runtime.Tests.Net;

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
