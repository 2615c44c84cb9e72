/*
 * Matches the logs of two ends into one row for each copy of a data segment. Create indexes the
 * datagrams of both directions, the acknowledgements that the peer sent, those that the sender
 * heard and the removals, then walks the sender's log and looks up each copy. CombineBinToCSV
 * loads both ends, calls Create once for each direction and writes the tables. Whatever has no
 * partner stays a default record, whose zeros Line and Way mostly turn into empty columns.
 */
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

    /// <summary>Every time that a segment of one end left, in that order.</summary>
    public static ComplexSegLog[] Create(LinkRecords own, LinkRecords peer)
    {
        var datagrams = CombineUDPSndRcvRecord(own.Sent, peer.Received);
        var back = CombineUDPSndRcvRecord(peer.Sent, own.Received);

        // A later acknowledgement of the same copy takes the place of an earlier one.
        var acks = new Dictionary<(uint, uint), UDPSendRecvRecord>();
        // Number and time together name one copy: a resent segment keeps its number but gets a new
        // time, which the acknowledgement echoes.
        foreach (var ack in peer.Segments)
            if (ack.Dir == SegDirection.Send && ack.Cmd == KCPLib.IKCP_CMD_ACK)
                acks[(ack.SendSN, ack.TS)] = Carrier(back, ack);

        var heard = new Dictionary<(uint, uint), (ushort RTO, int Seq)>();
        foreach (var ack in own.Segments)
            if (ack.Dir == SegDirection.Recv && ack.Cmd == KCPLib.IKCP_CMD_ACK)
                heard.TryAdd((ack.SendSN, ack.TS), (ack.RTO, heard.Count + 1));

        var removed = new Dictionary<uint, SegRemoveRecord>();
        // Keyed by number alone, so every copy of a segment shows the same removal.
        foreach (var one in own.Removed)
            removed.TryAdd(one.SendSN, one);

        var logs = new List<ComplexSegLog>();
        for (var i = 0; i < own.Segments.Length; i++)
        {
            var sent = own.Segments[i];
            if (sent.Dir != SegDirection.Send || sent.Cmd is not (KCPLib.IKCP_CMD_PUSH or KCPLib.IKCP_CMD_REPUSH))
                continue;
            var key = (sent.SendSN, sent.TS);
            var (rto, seq) = heard.GetValueOrDefault(key);
            // The index counts all records of the sender's log, also those skipped above, so it
            // leads back to the record.
            logs.Add(new(i, sent, Carrier(datagrams, sent), acks.GetValueOrDefault(key), rto, seq, removed.GetValueOrDefault(sent.SendSN)));
        }
        return [.. logs];
    }

    /// <summary>
    /// Gives one entry for each sent datagram, at the index that is its number. One that never
    /// arrived keeps UDPRecvSeq 0, with only length and number filled in.
    /// </summary>
    public static UDPSendRecvRecord[] CombineUDPSndRcvRecord(UDPSendRecord[] sent, UDPRecvRecord[] received)
    {
        var joined = new UDPSendRecvRecord[sent.Length];
        for (var i = 0; i < sent.Length; i++)
        {
            // The second loop finds datagrams by index, which works only if number and position
            // agree.
            Mini.ThrowIfFalse(sent[i].UDPSeq == i, "UDPSendLog应该是从零连续");
            joined[i] = new(sent[i].UDPTS, sent[i].LoopNo, 0, new() { UDPLen = sent[i].UDPLen, SendSeq = (uint)i });
        }
        // Of one that came twice, the first counts.
        for (var i = received.Length - 1; i >= 0; i--)
        {
            // Going backwards lets the earliest arrival overwrite later ones: received at index 5
            // and at 2, a datagram ends up with UDPRecvSeq 3. The added 1 keeps 0 free for not
            // received.
            var one = received[i];
            if (one.SendSeq >= joined.Length)
                continue;
            Mini.ThrowIfFalse(joined[one.SendSeq].UDPRecv.UDPLen == one.UDPLen, "UDPSendLog和RecvLog的UDPLen不同");
            joined[one.SendSeq] = joined[one.SendSeq] with { UDPRecvSeq = i + 1, UDPRecv = one };
        }
        return joined;
    }

    /// <summary>Writes tables beside the logs of each link in a folder and those below.</summary>
    public static void CombineBinToCSV(string folder)
    {
        const string Last = "CSeg.bin";
        // Listed completely first, as the loop writes new files into the same folders.
        foreach (var file in Directory.EnumerateFiles(folder, "*" + Last, SearchOption.AllDirectories).ToList())
        {
            // The name becomes part of a format with {0} in it, so braces in the path are doubled;
            // the output paths below use it unchanged.
            var name = file[..^Last.Length].Replace("{", "{{", StringComparison.Ordinal).Replace("}", "}}", StringComparison.Ordinal);
            var (client, server) = (LinkRecords.Load(name + "C{0}.bin"), LinkRecords.Load(name + "S{0}.bin"));
            var (segmentsUp, segmentsDown) = (Create(client, server), Create(server, client));
            var (up, down) = ComplexAppLogUtils.CombineAppSRLog(client.App, server.App);
            SaveComplexSegLogToCSV(segmentsUp, file[..^Last.Length] + "CSeg.csv", "C", "S");
            SaveComplexSegLogToCSV(segmentsDown, file[..^Last.Length] + "SSeg.csv", "S", "C");
            ComplexAppLogUtils.SaveComplexAppSRLogToCSV(up, file[..^Last.Length] + "CApp.csv", "C", "S");
            ComplexAppLogUtils.SaveComplexAppSRLogToCSV(down, file[..^Last.Length] + "SApp.csv", "S", "C");
            KXUtils.Log("转换完成 [{0}].", file);
        }
    }

    /// <param name="from">"C" or "S": the sender.</param>
    public static void SaveComplexSegLogToCSV(ComplexSegLog[] logs, string file, string from, string to) =>
        File.WriteAllLines(file, logs.Select(log => Line(log, from, to)).Prepend(Header), Encoding.UTF8);

    /// <summary>
    /// A segment may name a datagram beyond the end of the log; the default has a UDPLen of 0,
    /// which Way shows as blanks.
    /// </summary>
    private static UDPSendRecvRecord Carrier(UDPSendRecvRecord[] datagrams, in SegRecord segment) =>
        segment.UDPSeq < datagrams.Length ? datagrams[segment.UDPSeq] : default;

    private static string Line(in ComplexSegLog log, string from, string to)
    {
        var (sent, data, ack, removed) = (log.Sent, log.Data, log.Ack, log.Removed);
        // A first copy has no earlier time, so its two columns for that stay empty.
        var again = sent.Xmit != 1;
        // The order has to match Header, including the empty strings, which are spacer columns.
        return string.Join(
            ',',
            // The segment.
            log.BirthIndex, $"{from}L_{sent.BirthLoop}", sent.Xmit, sent.SendSN, sent.RTO, sent.TS,
            again ? $"{sent.LastTS}" : "", again ? $"{sent.TS - sent.LastTS}" : "", "",
            // Its way there.
            data.UDPSendTS == 0 ? "" : $"{data.UDPSendTS - sent.TS}", Way(data, from, to),
            "", ack.UDPSendTS == 0 || data.UDPRecv.ProcessTS == 0 ? "" : $"{ack.UDPSendTS - data.UDPRecv.ProcessTS}",
            // The acknowledgement's way back.
            Way(ack, to, from),
            log.ACKRecvSeq == 0 ? "" : $"{log.ACKRecvSeq - 1}",
            ack.UDPRecv.ProcessTS == 0 ? "" : $"{ack.UDPRecv.ProcessTS - sent.TS}",
            log.ACKRTO == 0 ? "" : $"{log.ACKRTO}",
            // The end.
            "", $"{from}L_{removed.LoopNo}", removed.RemoveTS, removed.RemoveReason);
    }

    /// <summary>Twelve columns.</summary>
    private static string Way(in UDPSendRecvRecord one, string from, string to)
    {
        var got = one.UDPRecv;
        // All three forms need eleven commas, or the columns after them would shift.
        if (got.UDPLen == 0)
            return ",,,,,,,,,,,";
        if (one.UDPRecvSeq == 0)
            return $"{one.UDPSendTS},{from}O_{got.SendSeq},{got.UDPLen},{from}L{one.LoopNo},,,,,,,,";
        // Ticks become milliseconds, 15000 giving 1.5000. The invariant culture matters, since a
        // decimal comma would split the column.
        var waited = (got.Rcv2ProcessTicks / (double)TimeSpan.TicksPerMillisecond).ToString("0.0000", CultureInfo.InvariantCulture);
        return $"{one.UDPSendTS},{from}O_{got.SendSeq},{got.UDPLen},{from}L_{one.LoopNo},,{to}I_{one.UDPRecvSeq - 1},"
            + $"{got.RecvTS},{got.SleepTS},{got.WakeupTS},{got.ProcessTS},{waited},{to}L_{got.loopNo}";
    }
}
