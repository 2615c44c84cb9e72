namespace KXFrameWork.Net;

partial class KCPLib
{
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
