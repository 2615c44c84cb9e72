namespace KXFrameWork.Net;

// A line for each segment, when somebody looks for a fault.
partial class KCPLib
{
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
}
