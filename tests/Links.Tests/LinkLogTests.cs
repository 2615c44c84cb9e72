/*
 * Tests the logs a link keeps of its messages, segments and datagrams, from recording to the
 * joined tables. One test runs a real client and server over a lossy loopback, saves both sides'
 * records, has ComplexSegLogUtils join them into CSV files and compares these with what was sent
 * and with the run report. The others work without a network, on small hand-made logs: one for
 * capacity and file format, one for records of two sides that can't belong together.
 */
using System.Text.Json;
using RoomPeer;

namespace Links.Tests;

public sealed class LinkLogTests : IDisposable
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    private readonly string folder = Directory.CreateTempSubdirectory("links").FullName;

    /// <summary>
    /// These options are static and shared with other tests, so they are raised before a test makes
    /// its link, and Dispose sets them back to zero.
    /// </summary>
    public LinkLogTests() =>
        (KCPGlobalOptions.MinAppSendRecvLogMemSize, KCPGlobalOptions.MinSegLogMemSize, KCPGlobalOptions.MinUdpRcvLogMemSize) = (10_000, 1 << 20, 1 << 20);

    public void Dispose()
    {
        (KCPGlobalOptions.MinAppSendRecvLogMemSize, KCPGlobalOptions.MinSegLogMemSize, KCPGlobalOptions.MinUdpRcvLogMemSize) = (0, 0, 0);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task Joined_logs_follow_every_message_over_a_net_that_loses_some()
    {
        const int Messages = 300;
        var random = new Random(3);
        var room = new Mirror();
        using var server = new RoomServer(room)
        {
            Passes = () =>
            {
                // Random is not thread-safe, hence the lock. Next(5) yields 0 to 4 and only 0
                // drops the datagram, so about one in five is lost.
                lock (random)
                    return random.Next(5) > 0;
            },
        };
        var back = 0;
        var all = new TaskCompletionSource();
        var link = TestLink.New(received: (_, _, _, _) =>
        {
            if (++back == Messages)
                all.SetResult();
        });
        var joined = new TaskCompletionSource();
        link.Event += (_, status) =>
        {
            if (status == PlayerLinkStatus.Connected)
                joined.SetResult();
        };
        var run = link.RunAsync(JsonSerializer.Serialize(new SimpleServerEndPoint("127.0.0.1", (ushort)server.EndPoint.Port)), 1, [], null);
        await joined.Task.WaitAsync(patience);
        // Sizes run 1, 4, 7 up to 898. No two are equal, so the size column alone shows below
        // whether a message is missing, doubled or out of order.
        for (var i = 0; i < Messages; i++)
            Assert.True(link.Send(new byte[i * 3 + 1], 0, i * 3 + 1, false, zip: false));
        await all.Task.WaitAsync(patience);
        link.CloseGracefully();
        await run.WaitAsync(patience);
        // The using declaration disposes the server once more at the end of the test, so
        // RoomServer has to bear a second call.
        server.Dispose();

        // The common stem 1200 pairs the two sides, _C for the client and _S for the server. The
        // joined tables carry the same stem, which Rows puts in front of the table name.
        LinkRecords.Of(link.Logs).Save(Path.Combine(folder, "1200_C"));
        LinkRecords.Of(room.Player!.Logs).Save(Path.Combine(folder, "1200_S"));
        ComplexSegLogUtils.CombineBinToCSV(folder);
        var (up, down) = (Rows("CApp.csv"), Rows("SApp.csv"));
        // Behind two messages of the greeting.
        Assert.Equal(Enumerable.Range(0, Messages).Select(i => $"{i * 3 + 1}"), up.Skip(2).Take(Messages).Select(row => row[1]));
        // The server's table has one row ahead of the test's messages, where the client's has two.
        Assert.Equal(Enumerable.Range(0, Messages).Select(i => $"{i * 3 + 1}"), down.Skip(1).Take(Messages).Select(row => row[1]));
        Assert.All(up.Concat(down), row => Assert.Equal(6, row.Length));

        var client = LinkRecords.Of(link.Logs);
        var segments = Rows("CSeg.csv");
        Assert.All(segments, row => Assert.Equal(43, row.Length));
        // A segment that was sent again has a row for each sending, so rows match sent records and
        // not distinct segments.
        Assert.Equal(client.Segments.Count(one => one is { Dir: SegDirection.Send, Cmd: 81 or 85 }), segments.Length);
        // Some got lost, were sent again, and then acknowledged.
        Assert.Contains(segments, row => row[15] == "");
        Assert.Contains(segments, row => row[2] == "2" && row[7] != "" && row[36] != "");
        Assert.All(segments, row => Assert.NotEqual("NONE", row[42]));

        var report = KCPRunReportFiller.GetKCPRunReport(link);
        Assert.Equal((link.Logs.Sent.Count, "C", up.Length), (report.NetUpCount, report.Side, report.AppUpCount));
        // Each row counts in exactly one of the five Xmit groups, or the sum would miss the number
        // of rows.
        Assert.Equal(segments.Length, report.Xmit1Count + report.Xmit2Count + report.Xmit3Count + report.Xmit4Count + report.XmitOtherCount);
        // The parts add up to the net size only after 8 bytes are taken off for each sent segment
        // with Cmd 82 and RTO 0: three of them make 24 bytes.
        Assert.Equal((uint)(report.AppUpSize + report.AppTagUpSize + report.CmdUpSize + report.PayloadHeadUpSize + report.PayloadReUpSize + report.UDPHeaderUpSize),
            report.NetUpSize - (uint)client.Segments.Count(one => one is { Dir: SegDirection.Send, Cmd: 82, RTO: 0 }) * 8);
    }

    [Fact]
    public void A_log_keeps_the_first_records_and_reads_only_its_own()
    {
        // Three app records make the 45 bytes expected at the end, 15 for each. The 60 datagram
        // bytes leave the sent log room for two records.
        IHasLinkLogs link = new Notes(new(appRecords: 3, segmentBytes: 49, datagramBytes: 60));
        var log = link.Logs.Sent;
        Assert.Null(UDPSndRcvRecordUtils.DumpSendLog(link));
        Assert.True(log.Add(new(1, 2, 3, 4)));
        // An empty record takes a place like any other. It fills the log, so the next Add returns
        // false and overwrites nothing.
        Assert.True(log.Add(default));
        Assert.False(log.Add(new(9, 9, 9, 9)));
        var dump = UDPSndRcvRecordUtils.DumpSendLog(link)!;
        // A record takes 14 bytes, high byte first. The fourth value, 4, comes before the third,
        // 3, which has only two bytes.
        Assert.Equal([0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, 4, 0, 3], dump[..14]);
        var file = Path.Combine(folder, "a.bin");
        File.WriteAllBytes(file, dump);
        Assert.Equal(log.Records.ToArray(), UDPSndRcvRecordUtils.SafeLoadUDPSendRecords(file));
        // A file with records of another kind gives null, while a missing file, as on the next
        // line, gives an empty list.
        Assert.Null(UDPSndRcvRecordUtils.SafeLoadUDPRecvRecords(file));
        Assert.Empty(UDPSndRcvRecordUtils.SafeLoadUDPRecvRecords(file + "x")!);
        Assert.Equal((45, 25, 13, 60), (
            AppSendRecvRecordUtils.MemSize(link), SegRecordUtils.MemSize(link), SegRemoveRecordUtils.MemSize(link), UDPSndRcvRecordUtils.MemSize(link)));
    }

    /// <summary>
    /// Number 0, length 40, one message and size 9 would agree with the client's records below.
    /// Each row changes one of these four and expects the complaint that belongs to it.
    /// </summary>
    [Theory]
    [InlineData("UDPSendLog应该是从零连续", 5, 40, 1, 9)]
    [InlineData("UDPSendLog和RecvLog的UDPLen不同", 0, 41, 1, 9)]
    [InlineData("客户端发送日志应该>=服务端接收日志", 0, 40, 2, 9)]
    [InlineData("发送接收Len不同", 0, 40, 1, 8)]
    public void Logs_that_contradict_each_other_are_of_no_use(string complaint, uint number, ushort length, int messages, int size)
    {
        var client = new LinkRecords([new(AppDataDir.SEND, 1, 0, 9, 0)], [], [], [], [new(number, 1, 40, 0)]);
        var got = Enumerable.Repeat(new AppSendRecvRecord(AppDataDir.RECV, 1, 0, size, 0), messages);
        var server = new LinkRecords([.. got], [], [], [new(length, 0, 1, 0, 0, 0, 0, 0)], []);
        Assert.Contains(complaint, Assert.ThrowsAny<Exception>(() => ComplexSegLogUtils.Create(client, server)).Message);
    }

    /// <summary>
    /// Drops the heading and splits at every comma, without regard to quotes. A comma inside a
    /// field would show as a wrong column count in the tests above.
    /// </summary>
    private string[][] Rows(string table) => [.. File.ReadLines(Path.Combine(folder, "1200_" + table)).Skip(1).Select(line => line.Split(','))];

    private sealed record Notes(LinkLogs Logs) : IHasLinkLogs;
}
