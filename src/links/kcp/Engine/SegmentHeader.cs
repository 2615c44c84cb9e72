using System.Buffers.Binary;

namespace KXFrameWork.Net;

/// <summary>What stands before the payload of each segment, the least significant byte first.</summary>
/// <param name="Fragment">How many fragments of the message follow this one.</param>
/// <param name="Window">How many more segments the sender can take.</param>
/// <param name="Time">When this copy left; an acknowledgement echoes it.</param>
/// <param name="Una">The sender has everything below this number.</param>
/// <param name="AppDataSeq">Of data: the number of its message. Of a client's command: the packet size that it can take.</param>
internal readonly record struct SegmentHeader(
    SegmentCommand Command, byte Fragment, ushort Window, uint Time, uint Number, uint Una, ushort Length, ushort AppDataSeq)
{
    public const int Size = 20;

    public bool IsData => Command is SegmentCommand.PUSH or SegmentCommand.REPUSH;

    public static SegmentHeader Read(ReadOnlySpan<byte> from) => new(
        (SegmentCommand)from[0],
        from[1],
        BinaryPrimitives.ReadUInt16LittleEndian(from[2..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[4..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[8..]),
        BinaryPrimitives.ReadUInt32LittleEndian(from[12..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[16..]),
        BinaryPrimitives.ReadUInt16LittleEndian(from[18..]));

    public void Write(Span<byte> to)
    {
        to[0] = (byte)Command;
        to[1] = Fragment;
        BinaryPrimitives.WriteUInt16LittleEndian(to[2..], Window);
        BinaryPrimitives.WriteUInt32LittleEndian(to[4..], Time);
        BinaryPrimitives.WriteUInt32LittleEndian(to[8..], Number);
        BinaryPrimitives.WriteUInt32LittleEndian(to[12..], Una);
        BinaryPrimitives.WriteUInt16LittleEndian(to[16..], Length);
        BinaryPrimitives.WriteUInt16LittleEndian(to[18..], AppDataSeq);
    }
}
