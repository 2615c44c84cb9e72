using System.Globalization;
using System.Text;

namespace KXFrameWork.Net;

/// <summary>
/// Joins what both ends of a link noted, so that each segment can be followed: from its sender over its datagram to the other end, and
/// back with its acknowledgement. For those who look for a fault.
/// </summary>
public static class ComplexSegLogUtils
{
    private const string Header = ",建周期,Xmit, SendSN,RTO,TS, TS’, 间隔,,发滞,UDP发, Seq发#, UDPLen,发周期,, Seq到#, UDP到, Sleep, Wakeup, 处理, 延, 收周期,"
        + ",回延,UDP回, Seq回#, UDPLen,回周期,, Seq收, UDP收, Sleep, Wakeup, 处理, 延, loop,ACKSeq#,RTT,RTO,,删周期, 移除TS, Reason";

    /// <returns>Every time that a segment left, first those of the client; then every message, in the same order.</returns>
    public static (ComplexSegLog[] Client, ComplexSegLog[] Server, ComplexAppSRLog[] Up, ComplexAppSRLog[] Down) Create(LinkRecords client, LinkRecords server)
    {
        Mini.ThrowIfFalse(ValidateUDPSendRecords(client.Sent) && ValidateUDPSendRecords(server.Sent), "UDPSendLog应该是从零连续");
        var fromClient = CombineSegSend_UDPSendRecv(client.Segments, CombineUDPSndRcvRecord(client.Sent, server.Received));
        var fromServer = CombineSegSend_UDPSendRecv(server.Segments, CombineUDPSndRcvRecord(server.Sent, client.Received));
        var (up, down) = ComplexAppLogUtils.CombineAppSRLog(client.App, server.App);
        return (Join(fromClient, fromServer, client), Join(fromServer, fromClient, server), up, down);

        static ComplexSegLog[] Join(CombinedSegLog[] own, CombinedSegLog[] peer, LinkRecords records) =>
            CombineSegACKReceived(CombineSegRemoveLog(CreateComplexSegLog(own, peer), records.Removed), records.Segments);
    }

    /// <summary>Whether none is missing.</summary>
    public static bool ValidateUDPSendRecords(UDPSendRecord[] sent) => sent.Index().All(static one => one.Item.UDPSeq == one.Index);

    /// <summary>Any log will do: segments come late, twice or never.</summary>
    public static bool VerifySegRecvRecord(SegRecord[] received) => true;

    public static UDPSendRecvRecord[] CombineUDPSndRcvRecord(UDPSendRecord[] sent, UDPRecvRecord[] received)
    {
        var joined = new UDPSendRecvRecord[sent.Length];
        for (var i = 0; i < sent.Length; i++)
            joined[i] = new(sent[i].UDPTS, sent[i].LoopNo, 0, new() { UDPLen = sent[i].UDPLen, SendSeq = (uint)i });
        // Of one that came twice, the first counts.
        for (var i = received.Length - 1; i >= 0; i--)
        {
            var one = received[i];
            if (one.SendSeq >= joined.Length)
                continue;
            Mini.ThrowIfFalse(joined[one.SendSeq].UDPRecv.UDPLen == one.UDPLen, "UDPSendLog和RecvLog的UDPLen不同");
            joined[one.SendSeq] = joined[one.SendSeq] with { UDPRecvSeq = i + 1, UDPRecv = one };
        }
        return joined;
    }

    /// <param name="datagrams">Those of the same end.</param>
    public static CombinedSegLog[] CombineSegSend_UDPSendRecv(SegRecord[] segments, UDPSendRecvRecord[] datagrams) =>
    [
        .. from one in segments.Index()
           where one.Item.Dir == SegDirection.Send
           select new CombinedSegLog(one.Index, one.Item, one.Item.UDPSeq < datagrams.Length ? datagrams[one.Item.UDPSeq] : default),
    ];

    /// <summary>What one end sent, with the other's acknowledgements.</summary>
    public static ComplexSegLog[] CreateComplexSegLog(CombinedSegLog[] own, CombinedSegLog[] peer)
    {
        // A later acknowledgement of the same copy takes the place of an earlier one.
        var acks = new Dictionary<(uint, uint), UDPSendRecvRecord>();
        foreach (var (_, ack, datagram) in peer)
            if (ack.Cmd == KCPLib.IKCP_CMD_ACK)
                acks[(ack.SendSN, ack.TS)] = datagram;
        return
        [
            .. from one in own
               let sent = one.SegRecord
               where sent.Cmd is KCPLib.IKCP_CMD_PUSH or KCPLib.IKCP_CMD_REPUSH
               select new ComplexSegLog
               {
                   BirthIndex = one.BirthIndex, BirthLoop = sent.BirthLoop, Xmit = sent.Xmit, SentRTO = sent.RTO,
                   SendSN = sent.SendSN, TS = sent.TS, LastTS = sent.LastTS,
                   UDPSendRecvRecord = one.UDPSendRecvRecord, UDPSendRecvRecord1 = acks.GetValueOrDefault((sent.SendSN, sent.TS)),
               },
        ];
    }

    // These two complete what they get with what the same end noted.

    public static ComplexSegLog[] CombineSegRemoveLog(ComplexSegLog[] logs, SegRemoveRecord[] removed)
    {
        var bySegment = new Dictionary<uint, SegRemoveRecord>();
        foreach (var one in removed)
            bySegment.TryAdd(one.SendSN, one);
        foreach (ref var log in logs.AsSpan())
            if (bySegment.TryGetValue(log.SendSN, out var one))
                (log.RemoveReason, log.RemoveTS, log.RemoveLoop) = (one.RemoveReason, one.RemoveTS, one.LoopNo);
        return logs;
    }

    public static ComplexSegLog[] CombineSegACKReceived(ComplexSegLog[] logs, SegRecord[] segments)
    {
        var (heard, count) = (new Dictionary<(uint, uint), (ushort RTO, int Seq)>(), 0);
        foreach (var ack in segments)
            if (ack.Dir == SegDirection.Recv && ack.Cmd == KCPLib.IKCP_CMD_ACK)
                heard.TryAdd((ack.SendSN, ack.TS), (ack.RTO, ++count));
        foreach (ref var log in logs.AsSpan())
            (log.ACKRTO, log.ACKRecvSeq) = heard.GetValueOrDefault((log.SendSN, log.TS));
        return logs;
    }

    /// <summary>Writes tables beside the logs of each link in a folder and those below.</summary>
    public static void CombineBinToCSV(string folder)
    {
        const string Last = "CSeg.bin";
        foreach (var file in Directory.EnumerateFiles(folder, "*" + Last, SearchOption.AllDirectories).ToList())
        {
            var name = file[..^Last.Length];
            var (client, server, up, down) = Create(LinkRecords.Load(name + "C"), LinkRecords.Load(name + "S"));
            SaveComplexSegLogToCSV(client, name + "CSeg.csv", "C", "S");
            SaveComplexSegLogToCSV(server, name + "SSeg.csv", "S", "C");
            ComplexAppLogUtils.SaveComplexAppSRLogToCSV(up, name + "CApp.csv", "C", "S");
            ComplexAppLogUtils.SaveComplexAppSRLogToCSV(down, name + "SApp.csv", "S", "C");
            KXUtils.Log("转换完成 [{0}].", file);
        }
    }

    /// <param name="from">"C" or "S": the sender.</param>
    public static void SaveComplexSegLogToCSV(ComplexSegLog[] logs, string file, string from, string to) =>
        File.WriteAllLines(file, logs.Select(log => Line(log, from, to)).Prepend(Header), Encoding.UTF8);

    private static string Line(in ComplexSegLog log, string from, string to)
    {
        var (data, ack, again) = (log.UDPSendRecvRecord, log.UDPSendRecvRecord1, log.Xmit != 1);
        return string.Join(
            ',',
            // The segment.
            log.BirthIndex, $"{from}L_{log.BirthLoop}", log.Xmit, log.SendSN, log.SentRTO, log.TS,
            again ? $"{log.LastTS}" : "", again ? $"{log.TS - log.LastTS}" : "", "",
            // Its way there.
            data.UDPSendTS == 0 ? "" : $"{data.UDPSendTS - log.TS}", WriteCSVLine(data, from, to),
            "", ack.UDPSendTS == 0 || data.UDPRecv.ProcessTS == 0 ? "" : $"{ack.UDPSendTS - data.UDPRecv.ProcessTS}",
            // The acknowledgement's way back.
            WriteCSVLine(ack, to, from),
            log.ACKRecvSeq == 0 ? "" : $"{log.ACKRecvSeq - 1}",
            ack.UDPRecv.ProcessTS == 0 ? "" : $"{ack.UDPRecv.ProcessTS - log.TS}",
            log.ACKRTO == 0 ? "" : $"{log.ACKRTO}",
            // The end.
            "", $"{from}L_{log.RemoveLoop}", log.RemoveTS, log.RemoveReason);
    }

    /// <summary>Twelve columns.</summary>
    private static string WriteCSVLine(in UDPSendRecvRecord one, string from, string to)
    {
        var got = one.UDPRecv;
        if (got.UDPLen == 0)
            return ",,,,,,,,,,,";
        if (one.UDPRecvSeq == 0)
            return $"{one.UDPSendTS},{from}O_{got.SendSeq},{got.UDPLen},{from}L{one.LoopNo},,,,,,,,";
        var waited = (got.Rcv2ProcessTicks / (double)TimeSpan.TicksPerMillisecond).ToString("0.0000", CultureInfo.InvariantCulture);
        return $"{one.UDPSendTS},{from}O_{got.SendSeq},{got.UDPLen},{from}L_{one.LoopNo},,{to}I_{one.UDPRecvSeq - 1},"
            + $"{got.RecvTS},{got.SleepTS},{got.WakeupTS},{got.ProcessTS},{waited},{to}L_{got.loopNo}";
    }
}
