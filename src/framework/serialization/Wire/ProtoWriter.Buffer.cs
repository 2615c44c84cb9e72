using System.Numerics;

namespace KXProtoBuf;

// Bytes wait in a rented buffer: until there are many, and while the length in front of them isn't known.
public sealed partial class ProtoWriter
{
    private const int FlushSize = 1024;
    private const int MostVariantBytes = 10;

    private Stream dest;
    private byte[] ioBuffer;
    private int ioIndex;
    private int mostUsed;
    private long flushed;

    /// <summary>How many messages have been entered that begin with their length.</summary>
    private int flushLock;

    public static int GetPosition(ProtoWriter writer) => checked((int)GetLongPosition(writer));

    public static long GetLongPosition(ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        return writer.flushed + writer.ioIndex;
    }

    public static void Flush(ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (writer.flushLock == 0)
            writer.Flush();
    }

    /// <summary>Copies bytes that are fields already.</summary>
    public static void CopyRawFromStream(Stream source, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(writer);
        while (true)
        {
            writer.DemandSpace(1);
            var read = source.Read(writer.ioBuffer, writer.ioIndex, writer.ioBuffer.Length - writer.ioIndex);
            if (read <= 0)
                return;
            writer.ioIndex += read;
        }
    }

    /// <summary>Sends what is there, whole or not.</summary>
    public void Dispose()
    {
        if (ioBuffer.Length == 0)
            return;
        try
        {
            Flush();
        }
        finally
        {
            ioBuffer.AsSpan(0, mostUsed).Clear();
            byte[]? buffer = ioBuffer;
            ioBuffer = [];
            BufferPool<byte>.Return(ref buffer, clear: false);
        }
    }

    private void Flush()
    {
        if (ioIndex == 0)
            return;
        mostUsed = Math.Max(mostUsed, ioIndex);
        dest.Write(ioBuffer, 0, ioIndex);
        flushed += ioIndex;
        ioIndex = 0;
    }

    private void DemandSpace(int required)
    {
        if (ioBuffer.Length - ioIndex < required)
            MakeRoom(required);
    }

    private void MakeRoom(int required)
    {
        if (flushLock == 0)
            Flush();
        if (ioBuffer.Length - ioIndex >= required)
            return;
        byte[]? buffer = ioBuffer;
        BufferPool<byte>.ResizeAndFlushLeft(ref buffer, checked(ioIndex + required), 0, ioIndex);
        ioBuffer = buffer;
    }

    private void WriteTag(int fieldNumber, WireType wireType) =>
        WriteVariant((uint)fieldNumber << 3 | (uint)wireType & 7);

    private void WriteVariant(ulong value)
    {
        DemandSpace(MostVariantBytes);
        ioIndex = PutVariant(ioBuffer, ioIndex, value);
    }

    /// <returns>The place behind it.</returns>
    private static int PutVariant(byte[] buffer, int i, ulong value)
    {
        for (; value >= 0x80; value >>= 7)
            buffer[i++] = (byte)(value | 0x80);
        buffer[i++] = (byte)value;
        return i;
    }

    private static int SizeOfVariant(uint value) => BitOperations.Log2(value | 1) / 7 + 1;

    private Span<byte> Next(int count)
    {
        DemandSpace(count);
        ioIndex += count;
        return ioBuffer.AsSpan(ioIndex - count, count);
    }
}
