using static System.Buffers.Binary.BinaryPrimitives;

namespace KXFrameWork.Net;

/// <summary>A segment that has arrived at the other end, as far as this one knows.</summary>
public readonly record struct SegRemoveRecord(SegRemoveType RemoveReason, uint SendSN, uint RemoveTS, uint LoopNo) : ILinkRecord<SegRemoveRecord>
{
    public static int DumpSize => 13;

    public static SegRemoveRecord Read(ReadOnlySpan<byte> from) =>
        new((SegRemoveType)from[0], ReadUInt32BigEndian(from[1..]), ReadUInt32BigEndian(from[5..]), ReadUInt32BigEndian(from[9..]));

    public void Write(Span<byte> to)
    {
        to[0] = (byte)RemoveReason;
        WriteUInt32BigEndian(to[1..], SendSN);
        WriteUInt32BigEndian(to[5..], RemoveTS);
        WriteUInt32BigEndian(to[9..], LoopNo);
    }
}
