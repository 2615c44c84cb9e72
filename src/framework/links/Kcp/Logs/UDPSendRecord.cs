/*
 * Keeps a sent datagram's record in 14 big-endian bytes; UDPLen stands last there, at 12, behind
 * LoopNo at 8, though the constructor takes it first, so Read and Write must agree on offsets, not
 * on parameter order.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace KXFrameWork.Net;

/// <summary>A datagram that left.</summary>
public readonly record struct UDPSendRecord(uint UDPSeq, uint UDPTS, ushort UDPLen, uint LoopNo) : ILinkRecord<UDPSendRecord>
{
    public static int DumpSize => 14;

    public static UDPSendRecord Read(ReadOnlySpan<byte> from) =>
        new(ReadUInt32BigEndian(from), ReadUInt32BigEndian(from[4..]), ReadUInt16BigEndian(from[12..]), ReadUInt32BigEndian(from[8..]));

    public void Write(Span<byte> to)
    {
        WriteUInt32BigEndian(to, UDPSeq);
        WriteUInt32BigEndian(to[4..], UDPTS);
        WriteUInt32BigEndian(to[8..], LoopNo);
        WriteUInt16BigEndian(to[12..], UDPLen);
    }
}
