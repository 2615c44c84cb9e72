using static System.Buffers.Binary.BinaryPrimitives;

namespace KXFrameWork.Net;

/// <summary>A segment that left or arrived. An acknowledgement is noted once for each segment that it names.</summary>
/// <param name="Xmit">How often it has left, this time included.</param>
/// <param name="BirthLoop">The engine's round in which it was made.</param>
/// <param name="TS">When it left; in an acknowledgement, that of the segment.</param>
/// <param name="LastTS">When it had left before.</param>
/// <param name="UDPSeq">The datagram that carried it.</param>
public readonly record struct SegRecord(
    SegDirection Dir, byte Cmd, byte Xmit, ushort RTO, uint BirthLoop, uint SendSN, uint TS, uint LastTS, uint UDPSeq) : ILinkRecord<SegRecord>
{
    public static int DumpSize => 25;

    public static SegRecord Read(ReadOnlySpan<byte> from) => new(
        (SegDirection)from[0], from[1], from[2], ReadUInt16BigEndian(from[3..]), ReadUInt32BigEndian(from[5..]), ReadUInt32BigEndian(from[9..]),
        ReadUInt32BigEndian(from[13..]), ReadUInt32BigEndian(from[17..]), ReadUInt32BigEndian(from[21..]));

    public void Write(Span<byte> to)
    {
        (to[0], to[1], to[2]) = ((byte)Dir, Cmd, Xmit);
        WriteUInt16BigEndian(to[3..], RTO);
        WriteUInt32BigEndian(to[5..], BirthLoop);
        WriteUInt32BigEndian(to[9..], SendSN);
        WriteUInt32BigEndian(to[13..], TS);
        WriteUInt32BigEndian(to[17..], LastTS);
        WriteUInt32BigEndian(to[21..], UDPSeq);
    }
}
