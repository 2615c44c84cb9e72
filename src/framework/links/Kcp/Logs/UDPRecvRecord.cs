using static System.Buffers.Binary.BinaryPrimitives;

namespace KXFrameWork.Net;

/// <summary>A datagram that arrived, and how long it waited for the link.</summary>
/// <param name="SendSeq">Its number at the sender.</param>
/// <param name="SleepTS">Since when the link had nothing to do.</param>
/// <param name="Rcv2ProcessTicks">Of 100 ns.</param>
public readonly record struct UDPRecvRecord(
    ushort UDPLen, uint SendSeq, uint RecvTS, uint SleepTS, uint WakeupTS, uint ProcessTS, uint Rcv2ProcessTicks, uint loopNo) : ILinkRecord<UDPRecvRecord>
{
    public static int DumpSize => 30;

    public static UDPRecvRecord Read(ReadOnlySpan<byte> from) => new(
        ReadUInt16BigEndian(from), ReadUInt32BigEndian(from[2..]), ReadUInt32BigEndian(from[6..]), ReadUInt32BigEndian(from[10..]),
        ReadUInt32BigEndian(from[14..]), ReadUInt32BigEndian(from[18..]), ReadUInt32BigEndian(from[22..]), ReadUInt32BigEndian(from[26..]));

    public void Write(Span<byte> to)
    {
        WriteUInt16BigEndian(to, UDPLen);
        WriteUInt32BigEndian(to[2..], SendSeq);
        WriteUInt32BigEndian(to[6..], RecvTS);
        WriteUInt32BigEndian(to[10..], SleepTS);
        WriteUInt32BigEndian(to[14..], WakeupTS);
        WriteUInt32BigEndian(to[18..], ProcessTS);
        WriteUInt32BigEndian(to[22..], Rcv2ProcessTicks);
        WriteUInt32BigEndian(to[26..], loopNo);
    }
}
