using System.Globalization;
using System.Text;

namespace KXFrameWork.Net;

/// <summary>One time that a segment left, until its sender knew that it had arrived.</summary>
public record struct ComplexSegLog
{
    /// <summary>The segment's place in the sender's log.</summary>
    public int BirthIndex { get; init; }

    // As the segment left, see SegRecord.
    public uint BirthLoop { get; init; }
    public byte Xmit { get; init; }
    public ushort SentRTO { get; init; }
    public uint SendSN { get; init; }
    public uint TS { get; init; }
    public uint LastTS { get; init; }

    /// <summary>The datagram that carried it.</summary>
    public UDPSendRecvRecord UDPSendRecvRecord { get; init; }

    /// <summary>The datagram with its acknowledgement.</summary>
    public UDPSendRecvRecord UDPSendRecvRecord1 { get; init; }

    /// <summary>The sender's time-out when it heard that.</summary>
    public ushort ACKRTO { get; set; }

    /// <summary>The acknowledgement's number at the sender, from 1; 0 when none came.</summary>
    public int ACKRecvSeq { get; set; }

    // From when on the sender needed it no longer.
    public SegRemoveType RemoveReason { get; set; }
    public uint RemoveTS { get; set; }
    public uint RemoveLoop { get; set; }
}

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

/// <summary>A segment that left, with the datagram that carried it.</summary>
/// <param name="BirthIndex">Its place in the sender's log.</param>
public readonly record struct CombinedSegLog(int BirthIndex, SegRecord SegRecord, UDPSendRecvRecord UDPSendRecvRecord);

/// <summary>A message from one end to the other.</summary>
/// <param name="RecvTS">Null when it never arrived.</param>
public readonly record struct ComplexAppSRLog(ushort AppSeq, int Len, uint SendTS, int SendLoopNo, uint? RecvTS, int RecvLoopNo);

/// <summary>Follows messages from one end of a link to the other.</summary>
public static class ComplexAppLogUtils
{
    /// <returns>First those of the client, then those of the server.</returns>
    public static (ComplexAppSRLog[] Up, ComplexAppSRLog[] Down) CombineAppSRLog(AppSendRecvRecord[] client, AppSendRecvRecord[] server)
    {
        var (clientSent, clientGot) = Split(client);
        var (serverSent, serverGot) = Split(server);
        Mini.ThrowIfFalse(clientSent.Length >= serverGot.Length, "客户端发送日志应该>=服务端接收日志");
        Mini.ThrowIfFalse(serverSent.Length >= clientGot.Length, "服务端发送日志应该>=客户端接收日志");
        return (Combine(clientSent, serverGot), Combine(serverSent, clientGot));

        static (AppSendRecvRecord[], AppSendRecvRecord[]) Split(AppSendRecvRecord[] log) => (
            Array.FindAll(log, static one => one.Direction == AppDataDir.SEND), Array.FindAll(log, static one => one.Direction == AppDataDir.RECV));
    }

    /// <summary>Any log will do: the numbers of messages begin again, and a log may begin anywhere.</summary>
    public static bool ValidateAppSendRecords(AppSendRecvRecord[] sent) => true;

    /// <summary>Messages arrive in order. Their numbers begin again after 65,535, so each is looked for behind the one before.</summary>
    public static ComplexAppSRLog[] Combine(AppSendRecvRecord[] sent, AppSendRecvRecord[] got)
    {
        var next = 0;
        return Array.ConvertAll(sent, one =>
        {
            var log = new ComplexAppSRLog(one.AppSeq, one.Len, one.TS, one.LoopNo, null, 0);
            if (next == got.Length || got[next].AppSeq != one.AppSeq)
                return log;
            var arrived = got[next++];
            Mini.ThrowIfFalse(arrived.Len == one.Len, "发送接收Len不同");
            return log with { RecvTS = arrived.TS, RecvLoopNo = arrived.LoopNo };
        });
    }

    /// <param name="from">"C" or "S": the sender.</param>
    public static void SaveComplexAppSRLogToCSV(ComplexAppSRLog[] logs, string file, string from, string to) => File.WriteAllLines(
        file,
        logs.Select(log => "{0},{1},{2},{3}L_{4}".f(log.AppSeq, log.Len, log.SendTS, from, log.SendLoopNo)
            + (log.RecvTS is null ? "" : ",{0},{1}L_{2}".f(log.RecvTS, to, log.RecvLoopNo)))
            .Prepend("Seq,Len,SendTS,SendLoop,RecvTS,RecvLoop"),
        Encoding.UTF8);
}

/// <summary>A datagram from one end to the other.</summary>
/// <param name="UDPRecvSeq">Its number at the receiver, from 1; 0 when it got lost.</param>
public readonly record struct UDPSendRecvRecord(uint UDPSendTS, uint LoopNo, int UDPRecvSeq, UDPRecvRecord UDPRecv);
