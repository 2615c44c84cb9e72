namespace KXProtoBuf;

// What a MemberSource, which reads the members of a message from the buffer, needs for that.
public sealed partial class ProtoReader
{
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
