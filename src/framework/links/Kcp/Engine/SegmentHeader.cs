using System.Buffers.Binary;

using static KXFrameWork.Net.KCPPackUtils;

namespace KXFrameWork.Net;

/// <summary>What stands before the payload of each segment, the least significant byte first.</summary>
/// <param name="frg">How many fragments of the message follow this one.</param>
/// <param name="wnd">How many more segments the sender can take.</param>
/// <param name="ts">When this copy left; an acknowledgement echoes it.</param>
/// <param name="una">The sender has everything below this number.</param>
/// <param name="AppDataSeq">Of data: the number of its message. Of a client's command: the packet size that it can take.</param>
internal readonly record struct SegmentHeader(byte cmd, byte frg, ushort wnd, uint ts, uint sn, uint una, ushort len, ushort AppDataSeq)
{
    public bool IsData => cmd is KCPLib.IKCP_CMD_PUSH or KCPLib.IKCP_CMD_REPUSH;

    public static SegmentHeader DecodeHeader(ReadOnlySpan<byte> from) => new(
        from[CmdIndex],
        from[FragmentIndex],
        BinaryPrimitives.ReadUInt16LittleEndian(from[WindowIndex..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[TSSeqIndex..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[SendSNSeqIndex..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[UNAIndex..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[PayLoadLengthIndex..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[AppDataSeqIndex..]));

    public void EncodeHeader(Span<byte> to)
    {
        to[CmdIndex] = cmd;
        to[FragmentIndex] = frg;
        BinaryPrimitives.WriteUInt16LittleEndian(to[WindowIndex..], wnd);
        BinaryPrimitives.WriteUInt32LittleEndian(to[TSSeqIndex..], ts);
        BinaryPrimitives.WriteUInt32LittleEndian(to[SendSNSeqIndex..], sn);
        BinaryPrimitives.WriteUInt32LittleEndian(to[UNAIndex..], una);
        BinaryPrimitives.WriteUInt16LittleEndian(to[PayLoadLengthIndex..], len);
        BinaryPrimitives.WriteUInt16LittleEndian(to[AppDataSeqIndex..], AppDataSeq);
    }
}
