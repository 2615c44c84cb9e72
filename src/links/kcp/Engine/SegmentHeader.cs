using System.Buffers.Binary;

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
        from[0],
        from[1],
        BinaryPrimitives.ReadUInt16LittleEndian(from[2..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[4..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[8..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[12..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[16..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[18..]));

    public void EncodeHeader(Span<byte> to)
    {
        to[0] = cmd;
        to[1] = frg;
        BinaryPrimitives.WriteUInt16LittleEndian(to[2..], wnd);
        BinaryPrimitives.WriteUInt32LittleEndian(to[4..], ts);
        BinaryPrimitives.WriteUInt32LittleEndian(to[8..], sn);
        BinaryPrimitives.WriteUInt32LittleEndian(to[12..], una);
        BinaryPrimitives.WriteUInt16LittleEndian(to[16..], len);
        BinaryPrimitives.WriteUInt16LittleEndian(to[18..], AppDataSeq);
    }
}
