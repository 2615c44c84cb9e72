namespace KXFrameWork.Net;

// The engine's state, for those who watch links and those who fill them.
partial class KCPLib
{
    private readonly int[] transmissions = new int[5];

    /// <summary>When the engine last sent what was due.</summary>
    public uint LastFlush { get; private set; }

    /// <summary><see cref="Check"/> as of the last call.</summary>
    public uint NextFlush
    {
        get
        {
            var next = Math.Min(SendHelper.NextFlushTime(), CmdHelper.NextSendTime);
            // A window that closed while something waits has to be asked about.
            return next == Never && RemoteReceiveQueueFreeSlots == 0 && SndQueueCount > 0 ? Current : next;
        }
    }

    // Sending, in segments unless it says otherwise.

    /// <summary>What the other end hasn't got yet, as far as known.</summary>
    public int WaitSnd => SndBufCount + SndQueueCount;

    /// <summary>With the acknowledgements that haven't left.</summary>
    public int WaitSndEx => WaitSnd + CmdCount;

    public int CmdCount => CmdHelper.AckCount;

    /// <summary>Under way.</summary>
    public int SndBufCount => SendHelper.BufCount;

    /// <summary>Not sent yet.</summary>
    public int SndQueueCount => SendHelper.QueueCount;

    /// <summary>How many more may be under way; below zero when the window shrank.</summary>
    public int SndSlotsFree => SendHelper.SndSlotsFree;

    public int SndWinLimit => SendHelper.SndWinLimit;
    public int SndWinUpLimit => SendHelper.SndWinUpLimit;
    public int CogWnd => (int)CogWinHeler.Cogwnd;
    public uint FastResend => SendHelper.FastResend;

    /// <summary>The lowest number that isn't acknowledged.</summary>
    public uint SendUNA => SendHelper.SendUNA;
    public uint SendSNNext => SendHelper.SendSNNext;

    // Bytes of messages. Any thread may ask.

    public int SndQueueDataSize => SendHelper.SndQueueDataSize;
    public int SndBufDataSize => SendHelper.SndBufDataSize;

    /// <summary>What the other end hasn't got yet, as far as known.</summary>
    public int SendingDataSize => SndQueueDataSize + SndBufDataSize;

    /// <summary>What the other end has.</summary>
    public int SentDataSize => SendHelper.SentDataSize;

    // Numbers of messages; -1 is none.

    public int MaxAppSeq => SendHelper.MaxAppSeq;

    /// <summary>The first that is under way.</summary>
    public int CurrentSendAppSeq0 => SendHelper.FirstSentAppSeq;

    /// <summary>The first that waits.</summary>
    public int CurrentWaitAppSeq0 => SendHelper.FirstWaitingAppSeq;

    public string CurrentWaitAppSeqStr => CurrentWaitAppSeq0 switch
    {
        -1 => "NA",
        var first when first == MaxAppSeq => "{0:X4}".f(first),
        var first => "({0:X4},{1:X4})".f(first, MaxAppSeq),
    };

    // Receiving.

    public int RcvWinUpLimit => InputHelper.RcvWinUpLimit;
    public int ReceiveQueueFreeSlots => InputHelper.FreeSlots;

    /// <summary>How many segments the other end can take.</summary>
    public int RemoteReceiveQueueFreeSlots => InputHelper.RemoteReceiveQueueFreeSlots;

    /// <summary>Everything below this number is here.</summary>
    public uint ReceiveNext => InputHelper.ReceiveNext;

    /// <summary>Arrived before one that is missing.</summary>
    public int RcvBufCount => InputHelper.EarlyCount;

    /// <summary>Waits for a reader.</summary>
    public int RcvQueueCount => InputHelper.ReceivedCount;

    /// <summary>The highest number that found room.</summary>
    public uint BufferedMax => InputHelper.BufferedMax;

    /// <summary>The highest number that came.</summary>
    public uint ReceivedMax => InputHelper.ReceivedMax;

    /// <summary>The message that comes next.</summary>
    public int CurrentRcvAppSeq => InputHelper.CurrentRcvAppSeq;

    /// <summary>How many fragments the message has that comes in now; -1 while none is here.</summary>
    public int CurrentRcvAppSeqTotal => InputHelper.CurrentRcvAppSeqTotal;

    /// <summary>How many of them are missing; -1 when nothing waits.</summary>
    public int ExpectCurrentAppSegCount => InputHelper.ExpectCurrentAppSegCount;

    public string CurrentRcvAppSeqStr => CurrentRcvAppSeqTotal == -1
        ? "{0:X4}?".f(CurrentRcvAppSeq)
        : "{0:X4},{1}/{2}".f(CurrentRcvAppSeq, CurrentRcvAppSeqTotal - ExpectCurrentAppSegCount, CurrentRcvAppSeqTotal);

    // Round trips in milliseconds.

    public uint RX_RTO => RTOHelper.RX_RTO;
    public int LastRtt => RTOHelper.LastRtt;
    public int SRTT => RTOHelper.rx_srtt;

    /// <summary>Tells the latest round trips.</summary>
    public void GetRttVerboseInfo(out int min, out int max, out int avg, out int last, out int smoothed, out int var)
    {
        (min, max, avg) = (int.MaxValue, 0, 0);
        (last, smoothed, var) = (LastRtt, SRTT, RTOHelper.rx_rttvar);
        var sum = 0L;
        foreach (var time in RTOHelper.Times)
            (min, max, sum) = (Math.Min(min, time), Math.Max(max, time), sum + time);
        if (RTOHelper.RTTCount > 0)
            avg = (int)(sum / RTOHelper.RTTCount);
    }

    // What the engine sent and got besides the messages themselves.

    /// <summary>The headers of data.</summary>
    public SRDataSizeCounter KCPHeaderWithPayload { get; } = new();

    /// <summary>Segments that carry no data.</summary>
    public SRDataSizeCounter KCPHeaderWithoutPayload { get; } = new();

    /// <summary>Data that was sent again.</summary>
    public SRDataSizeCounter KCPPayloadRetrans { get; } = new();

    // How many segments left for the first, second, third and fourth time, and more often than that.

    public int XMit1Count => transmissions[0];
    public int XMit2Count => transmissions[1];
    public int XMit3Count => transmissions[2];
    public int XMit4Count => transmissions[3];
    public int XMitOtherCount => transmissions[4];

    /// <summary>The most that one segment needed.</summary>
    public int XMitMax { get; private set; }

    /// <summary>Data that came while there was no room for it.</summary>
    public int SegCountOutOfRevcWnd { get; private set; }

    // Since the last ResetSegSndRcvCount.

    public int CtrlSegSendCount { get; private set; }
    public int DataSegSendCount { get; private set; }
    public int CtrlSegRcvCount { get; private set; }
    public int DataSegRcvCount { get; private set; }

    public void ResetSegSndRcvCount() => CtrlSegSendCount = DataSegSendCount = CtrlSegRcvCount = DataSegRcvCount = 0;

    private void CountSent(in SegmentHeader header, int xmit)
    {
        if (!header.IsData)
        {
            CtrlSegSendCount++;
            KCPHeaderWithoutPayload.Send.LastSize = IKCP_OVERHEAD;
            return;
        }
        DataSegSendCount++;
        KCPHeaderWithPayload.Send.LastSize = IKCP_OVERHEAD;
        if (header.cmd == IKCP_CMD_REPUSH)
            KCPPayloadRetrans.Send.LastSize = header.len;
        transmissions[Math.Min(xmit, transmissions.Length) - 1]++;
        XMitMax = Math.Max(XMitMax, xmit);
    }

    private void CountReceived(in SegmentHeader header)
    {
        if (!header.IsData)
        {
            CtrlSegRcvCount++;
            KCPHeaderWithoutPayload.Recv.LastSize = IKCP_OVERHEAD;
            return;
        }
        DataSegRcvCount++;
        KCPHeaderWithPayload.Recv.LastSize = IKCP_OVERHEAD;
        if (header.cmd == IKCP_CMD_REPUSH)
            KCPPayloadRetrans.Recv.LastSize = header.len;
    }

    // A line for each segment, when somebody looks for a fault.

    /// <summary>Null, or null from it, traces nothing.</summary>
    public Func<IKXLogger?>? GetTraceLogger { get; set; }

    /// <param name="data">From the segment on.</param>
    private void TraceReceived(IKXLogger tracer, in SegmentHeader header, ReadOnlySpan<byte> data, bool added)
    {
        var from = ClientSide ? "SEGCR <<        C" : "      >> SEGSR  S";
        if (header.IsData)
            tracer.Trace(
                "{0}{1}[{2:D4}     {3}{4:X4}-{5} sn{6}_{7:X4}]{8} ^{9}*{10}",
                from, DisplayName, header.len, ClientSide ? "appS_" : "appC_", header.AppDataSeq, header.frg, ClientSide ? "S" : "C", header.sn,
                !added ? "Old" : header.sn < BufferedMax ? " ම{0}".f(BufferedMax - header.sn) : "", HeaderHex(data), PayloadHex(header, data));
        else
            tracer.Trace(
                "{0}{1}[{2}                sn{3}_{4:X4}] ^{5}",
                from, DisplayName, CmdToString(header.cmd), ClientSide ? "C" : "S", header.sn, HeaderHex(data));
    }

    /// <inheritdoc cref="TraceReceived"/>
    private void TraceSent(IKXLogger tracer, in SegmentHeader header, ReadOnlySpan<byte> data, Segment? segment)
    {
        var from = ClientSide ? "SEGCF >>        C" : "      << SEGSF  S";
        var number = ClientSide ? "snC_" : "snS_";
        if (segment is not null)
            tracer.Trace(
                "{0}{1}[{2:D4}     {3}{4:X4}-{5} {6}{7:X4}] [XMIT={8} {9} LastRTO={10}, RTO={11}, previousTS={12}, TS={13}] ^{14}*{15}",
                from, DisplayName, header.len, ClientSide ? "appC_" : "appS_", header.AppDataSeq, header.frg, number, header.sn,
                segment.xmit, segment.SendReason, segment.LastRTO, segment.rto, segment.previousTS, segment.ts, HeaderHex(data), PayloadHex(header, data));
        else
            tracer.Trace(
                "{0}{1}[{2}                {3}{4:X4}] ^{5}", from, DisplayName, CmdToString(header.cmd), number, header.sn, HeaderHex(data));
    }

    private static string HeaderHex(ReadOnlySpan<byte> data) => Convert.ToHexString(data[..IKCP_OVERHEAD]);

    private static string PayloadHex(in SegmentHeader header, ReadOnlySpan<byte> data) =>
        KCPPackUtils.ToHex(data.Slice(IKCP_OVERHEAD, header.len));

    /// <summary>Notes each segment, when somebody wants to look at them later.</summary>
    public LinkLogs? Logs { get; init; }

    private void TryAddSegSendLog(in SegmentHeader header, Segment? segment, uint udpSeq) => Logs?.Segments.Add(new(
        SegDirection.Send, header.cmd, (byte)(segment?.xmit ?? 0), (ushort)RX_RTO, segment?.BirthLoop ?? 0, header.sn, header.ts,
        segment?.previousTS ?? 0, udpSeq));

    private void TryAddSegRecvLog(in SegmentHeader header, uint udpSeq) =>
        Logs?.Segments.Add(new(SegDirection.Recv, header.cmd, 0, (ushort)RX_RTO, 0, header.sn, header.ts, 0, udpSeq));

    /// <summary>One of those that an acknowledgement carries besides its own.</summary>
    private void TryAddAckSegLog(SegDirection direction, uint sn, uint ts, uint udpSeq) =>
        Logs?.Segments.Add(new(direction, IKCP_CMD_ACK, 0, 0, 0, sn, ts, 0, udpSeq));

    private void TryAddSegRemoveLog(uint sn, SegRemoveType reason) => Logs?.Removed.Add(new(reason, sn, Current, (uint)LoopNo));
}
