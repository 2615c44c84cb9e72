using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

// The source, read ahead into a rented buffer, and the numbers that everything else consists of.
public sealed partial class ProtoReader
{
    private const int MostVariantBytes = 10;

    /// <summary>Lengths up to this are taken at their word; larger buffers grow with the data that really come.</summary>
    private const int TrustedLength = 1 << 16;

    /// <summary>How much of a long message is read at once.</summary>
    private const int ReadAhead = 1 << 14;

    private Stream source = Stream.Null;

    // The buffer holds the source from origin on; what is between ioIndex and ioEnd has still to be read. The part before
    // quickEnd lies in the innermost message, too, so that quick reads have one thing to check.
    private byte[] ioBuffer = [];
    private long origin;
    private int ioIndex;
    private int ioEnd;
    private int quickEnd;
    private int mostUsed;

    /// <summary>Where the innermost message ends.</summary>
    private long blockEnd;

    /// <summary>What may still be taken from the source; without a limit that is <see cref="long.MaxValue"/> until its end is known.</summary>
    private long notFetched;

    public int Position => checked((int)LongPosition);
    public long LongPosition => origin + ioIndex;

    internal bool IsBlockRead => ioIndex >= quickEnd && LongPosition >= blockEnd;
    private int Buffered => ioEnd - ioIndex;

    /// <summary>Fails when there is more than was read.</summary>
    public void CheckFullyConsumed()
    {
        if (Buffered != 0)
            throw Damaged("Unconsumed data left in the buffer; this suggests corrupt input");
        if (notFetched is > 0 and < long.MaxValue)
            throw Damaged("Incorrect number of bytes consumed");
    }

    private void OpenBuffer(Stream from, long length)
    {
        source = from;
        if (ioBuffer.Length == 0)
            ioBuffer = BufferPool<byte>.Rent();
        origin = ioIndex = ioEnd = mostUsed = 0;
        notFetched = length < 0 ? long.MaxValue : length;
        SetBlockEnd(long.MaxValue);
    }

    /// <summary>A small buffer stays for the next message: to take it from the pool costs as much as to read a short one.</summary>
    private void CloseBuffer(bool keep)
    {
        source = Stream.Null;
        ioBuffer.AsSpan(0, mostUsed).Clear();
        mostUsed = 0;
        if (ioBuffer.Length == 0 || keep && ioBuffer.Length < ReadAhead)
            return;
        byte[]? buffer = ioBuffer;
        ioBuffer = [];
        BufferPool<byte>.Return(ref buffer, clear: false);
    }

    private long EnterBlock(int length)
    {
        var enclosingEnd = blockEnd;
        if (length > quickEnd - ioIndex)
            SetBlockEnd(LongPosition + length);
        else
        {
            quickEnd = ioIndex + length;
            blockEnd = origin + quickEnd;
        }
        return enclosingEnd;
    }

    private void LeaveBlock(long enclosingEnd)
    {
        if (LongPosition > enclosingEnd)
            throw Damaged($"Sub-message not read entirely; expected {enclosingEnd}, was {LongPosition}");
        if (LongPosition != blockEnd && blockEnd != long.MaxValue)
            throw Damaged("Sub-message not read correctly");
        SetBlockEnd(enclosingEnd);
    }

    private void SetBlockEnd(long end)
    {
        blockEnd = end;
        // With nothing to read quickly, every number passes where it can be timed.
        quickEnd = RunStatus.EnableSW ? 0 : (int)Math.Min(ioEnd, end - origin);
    }

    /// <summary>A number of one byte, as most are.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private bool TryReadQuick(out uint value)
    {
        var buffer = ioBuffer;
        var i = ioIndex;
        if (i < quickEnd && (uint)i < (uint)buffer.Length && (value = buffer[i]) < 0x80)
        {
            ioIndex = i + 1;
            return true;
        }
        value = 0;
        return false;
    }

    private uint ReadUInt32Variant(bool canBeNegative = false)
    {
        if (TryReadQuick(out var quick))
            return quick;
        var value = ReadVariant(out var length);
        // A negative number comes as one of 64 bits.
        var isNegative = length == MostVariantBytes && value >> 32 == uint.MaxValue;
        if (length <= 5 && value <= uint.MaxValue || canBeNegative && isNegative)
            return (uint)value;
        throw Overflow();
    }

    private ulong ReadUInt64Variant() => TryReadQuick(out var quick) ? quick : ReadVariant(out _);

    private int ReadLength()
    {
        var length = ReadUInt32Variant();
        return length <= int.MaxValue
            ? (int)length
            : throw WithErrorData(new InvalidOperationException($"A length can't be negative: {(int)length}"));
    }

    private ulong ReadVariant(out int length)
    {
        if (quickEnd - ioIndex < MostVariantBytes)
            return ReadVariantSlowly(out length);
        // The number ends with the first byte that has no high bit.
        var bytes = BinaryPrimitives.ReadUInt64LittleEndian(ioBuffer.AsSpan(ioIndex));
        var ends = ~bytes & 0x8080808080808080;
        if (ends == 0)
            return ReadVariantSlowly(out length);
        length = BitOperations.TrailingZeroCount(ends) / 8 + 1;
        ioIndex += length;
        // Moves the seven low bits of each byte together, by pairs, fours and eights.
        bytes &= ends ^ ends - 1;
        bytes = bytes & 0x007F007F007F007F | (bytes & 0x7F007F007F007F00) >> 1;
        bytes = bytes & 0x00003FFF00003FFF | (bytes & 0x3FFF00003FFF0000) >> 2;
        return bytes & 0x000000000FFFFFFF | (bytes & 0x0FFFFFFF00000000) >> 4;
    }

    private ulong ReadVariantSlowly(out int length)
    {
        if (RunStatus.EnableSW)
            RunStatus.UInt32SW.Start();
        length = PeekVariant(out var value);
        if (RunStatus.EnableSW)
            RunStatus.UInt32SW.Stop();
        if (length == 0)
            throw BufferedInBlock < MostVariantBytes ? EndOfData() : Overflow();
        ioIndex += length;
        return value;
    }

    /// <returns>The length; 0 when there is no whole number.</returns>
    private int PeekVariant(out ulong value)
    {
        var length = ParseVariant(ioBuffer.AsSpan(ioIndex, BufferedInBlock), out value);
        if (length > 0 || Buffered >= MostVariantBytes)
            return length;
        Fetch(MostVariantBytes);
        return ParseVariant(ioBuffer.AsSpan(ioIndex, BufferedInBlock), out value);
    }

    private int BufferedInBlock => (int)Math.Min(Buffered, blockEnd - LongPosition);

    private static int ParseVariant(ReadOnlySpan<byte> bytes, out ulong value)
    {
        value = 0;
        for (var i = 0; i < bytes.Length && i < MostVariantBytes; i++)
        {
            ulong one = bytes[i];
            value |= (one & 0x7F) << (7 * i);
            if (one < 0x80)
                return i == MostVariantBytes - 1 && one > 1 ? 0 : i + 1;
        }
        return 0;
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        Need(count);
        ioIndex += count;
        return ioBuffer.AsSpan(ioIndex - count, count);
    }

    /// <summary>Has the next bytes in the buffer, or fails.</summary>
    private void Need(int count)
    {
        if (quickEnd - ioIndex < count)
            NeedSlowly(count);
    }

    private void NeedSlowly(int count)
    {
        if (blockEnd - LongPosition < count)
            throw EndOfData();
        Fetch(count);
        if (Buffered < count)
            throw EndOfData();
    }

    private void Skip(int count)
    {
        if (blockEnd - LongPosition < count)
            throw EndOfData();
        while (Buffered < count)
        {
            count -= Buffered;
            ioIndex = ioEnd;
            if (IsAtEnd())
                throw EndOfData();
        }
        ioIndex += count;
    }

    /// <summary>Adds the next bytes to those given, in a new array.</summary>
    private byte[] TakeBehind(byte[] before, int count)
    {
        if (blockEnd - LongPosition < count || Array.MaxLength - before.Length < count)
            throw EndOfData();
        var size = before.Length + count;
        var filled = before.Length;
        var bytes = new byte[before.Length + (IsThere(count) ? count : TrustedLength)];
        before.CopyTo(bytes, 0);
        while (true)
        {
            var part = Math.Min(Buffered, bytes.Length - filled);
            ioBuffer.AsSpan(ioIndex, part).CopyTo(bytes.AsSpan(filled));
            ioIndex += part;
            filled += part;
            if (filled == size)
                return bytes;
            if (filled == bytes.Length)
                Array.Resize(ref bytes, (int)Math.Min(size, bytes.Length * 2L));
            else if (IsAtEnd())
                throw EndOfData();
        }
    }

    /// <summary>Whether so many bytes may be made room for before they have come.</summary>
    private bool IsThere(int count)
    {
        if (count <= TrustedLength)
            return true;
        var left = notFetched < long.MaxValue ? notFetched : source.CanSeek ? source.Length - source.Position : -1;
        if (left >= 0 && left + Buffered < count)
            throw EndOfData();
        return left >= 0;
    }

    private bool IsAtEnd()
    {
        if (Buffered == 0)
            Fetch(1);
        return Buffered == 0;
    }

    /// <summary>Reads ahead until so many bytes are in the buffer, or all there are.</summary>
    private void Fetch(int count)
    {
        while (Buffered < count && notFetched > 0)
        {
            if (ioBuffer.Length - ioIndex < count)
                MakeRoom(count);
            var read = source.Read(ioBuffer, ioEnd, (int)Math.Min(ioBuffer.Length - ioEnd, notFetched));
            if (read <= 0)
            {
                if (notFetched == long.MaxValue)
                    notFetched = 0;
                break;
            }
            ioEnd += read;
            mostUsed = Math.Max(mostUsed, ioEnd);
            if (notFetched < long.MaxValue)
                notFetched -= read;
            else if (ioEnd < ioBuffer.Length && source.GetType() == typeof(MemoryStream))
                notFetched = 0;     // That gives all it has at once.
        }
        SetBlockEnd(blockEnd);
    }

    /// <summary>Moves what is left to the front, of a larger buffer if this one is full or was meant for short messages.</summary>
    private void MakeRoom(int count)
    {
        var left = Buffered;
        if (ioBuffer.Length < ReadAhead || left == ioBuffer.Length)
        {
            byte[]? buffer = ioBuffer;
            var size = (int)Math.Max(ReadAhead, Math.Min(count, Math.Max(left * 2L, TrustedLength)));
            BufferPool<byte>.ResizeAndFlushLeft(ref buffer, size, ioIndex, left);
            ioBuffer = buffer;
            mostUsed = left;
        }
        else
            ioBuffer.AsSpan(ioIndex, left).CopyTo(ioBuffer);
        origin += ioIndex;
        ioIndex = 0;
        ioEnd = left;
    }

    private Exception EndOfData() => WithErrorData(new EndOfStreamException());

    // What a MemberSource, which reads the members of a message from the buffer, needs for that.

    internal byte[] Buffer => ioBuffer;

    /// <summary>Where the part of the buffer ends that lies in the innermost message.</summary>
    internal int BufferEnd => quickEnd;

    internal int BufferPlace
    {
        get => ioIndex;
        set => ioIndex = value;
    }

    /// <summary>Has the next header and a value in the buffer. False at the end of the innermost message, and while numbers are timed.</summary>
    internal bool TryFetchMember(int place)
    {
        const int least = 2;
        ioIndex = place;
        if (IsBlockRead || RunStatus.EnableSW)
            return false;
        Fetch(least);
        return quickEnd - ioIndex >= least;
    }

    /// <summary>As <see cref="ReadFieldHeader"/>, for a header that was read.</summary>
    internal void BeginMember(uint header) => (fieldNumber, wireType) = ((int)(header >> 3), (WireType)(header & 7));

    internal void EndMembers(int place) => (ioIndex, wireType) = (place, WireType.None);

    /// <summary>Reads a number of several bytes.</summary>
    /// <returns>The place behind it.</returns>
    internal int ReadInt32(int place, out int value)
    {
        var (buffer, end) = (ioBuffer, quickEnd);
        uint bits = 0;
        // The fifth byte would have the sign.
        for (int i = place, shift = 0; i < end && shift < 28; shift += 7)
        {
            uint one = buffer[i++];
            bits |= (one & 0x7F) << shift;
            if (one >= 0x80)
                continue;
            value = (int)bits;
            return i;
        }
        ioIndex = place;
        value = ReadInt32();
        return ioIndex;
    }

    /// <summary>How many messages of the field whose header was read follow each other, as far as the buffer tells.</summary>
    internal int CountMessages()
    {
        var header = (uint)fieldNumber << 3 | (uint)wireType;
        var place = ioIndex;
        var count = 1;
        while (wireType == WireType.String
            && ParseVariant(ioBuffer.AsSpan(place, Math.Max(quickEnd - place, 0)), out var length) is var size and > 0
            && length < (ulong)(quickEnd - place - size))
        {
            place += size + (int)length;
            size = ParseVariant(ioBuffer.AsSpan(place, quickEnd - place), out var next);
            if (size == 0 || next != header)
                break;
            place += size;
            count++;
        }
        return count;
    }
}
