using static System.Buffers.Binary.BinaryPrimitives;

namespace KXFrameWork.Net;

/// <summary>A message that went in or came out.</summary>
/// <param name="TS">On the engine's clock, like all times here.</param>
/// <param name="Len">As it travelled, compressed or not.</param>
/// <param name="LoopNo">Which round of the link.</param>
public readonly record struct AppSendRecvRecord(AppDataDir Direction, ushort AppSeq, uint TS, int Len, int LoopNo) : ILinkRecord<AppSendRecvRecord>
{
    public static int DumpSize => 15;

    public static AppSendRecvRecord Read(ReadOnlySpan<byte> from) => new(
        (AppDataDir)from[0], ReadUInt16BigEndian(from[1..]), ReadUInt32BigEndian(from[3..]), ReadInt32BigEndian(from[7..]), ReadInt32BigEndian(from[11..]));

    public void Write(Span<byte> to)
    {
        to[0] = (byte)Direction;
        WriteUInt16BigEndian(to[1..], AppSeq);
        WriteUInt32BigEndian(to[3..], TS);
        WriteInt32BigEndian(to[7..], Len);
        WriteInt32BigEndian(to[11..], LoopNo);
    }
}
