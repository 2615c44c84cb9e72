using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>
/// Where generated code reads the members of a message: the reader's buffer, with the place in it as a local variable. What
/// isn't for it the reader reads itself, between <see cref="Leave"/> and <see cref="Return"/>.
/// </summary>
/// <remarks>All of it is compiled into its callers: one call that got its address would move it from registers to memory.</remarks>
public ref struct MemberSource
{
    private readonly ProtoReader reader;
    private byte[] buffer;
    private int place, end;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public MemberSource(ProtoReader reader)
    {
        this.reader = reader;
        buffer = reader.Buffer;
        (place, end) = (reader.BufferPlace, reader.BufferEnd);
    }

    /// <summary>Reads the next header if it is one of these members, laid out as usual.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool TryNext(DirectMembers members, out int member)
    {
        member = -1;
        // A header and its value are two bytes or more.
        if (end - place < 2)
        {
            var isThere = reader.TryFetchMember(place);
            // The buffer may be another one even then.
            Return();
            if (!isThere)
                return false;
        }
        uint header = buffer[place];
        var size = 1;
        if (header >= 0x80)
        {
            uint high = buffer[place + 1];
            if (high >= 0x80)
                return false;
            header += (high << 7) - 0x80;
            size = 2;
        }
        member = members.Find(header);
        if (member < 0)
            return false;
        place += size;
        reader.BeginMember(header);
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int ReadInt32()
    {
        if (place < end && buffer[place] is var quick and < 0x80)
        {
            place++;
            return quick;
        }
        place = reader.ReadInt32(place, out var value);
        Refresh();
        return value;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool ReadBoolean()
    {
        if (place < end && buffer[place] is var quick and <= 1)
        {
            place++;
            return quick == 1;
        }
        Leave();
        var value = reader.ReadBoolean();
        Return();
        return value;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float ReadSingle()
    {
        if (end - place >= sizeof(float))
        {
            place += sizeof(float);
            return BinaryPrimitives.ReadSingleLittleEndian(buffer.AsSpan(place - sizeof(float)));
        }
        Leave();
        var value = reader.ReadSingle();
        Return();
        return value;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public string ReadString()
    {
        if (place < end && buffer[place] is var length and < 0x80 && length < end - place)
        {
            place += length + 1;
            return reader.MakeText(place - length, length);
        }
        Leave();
        var value = reader.ReadString();
        Return();
        return value;
    }

    /// <summary>Hands over to the reader.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly void Leave() => reader.BufferPlace = place;

    /// <summary>Goes on where the reader has got to.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Return()
    {
        place = reader.BufferPlace;
        Refresh();
    }

    /// <summary>Hands over for good.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly void End() => reader.EndMembers(place);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Refresh() => (buffer, end) = (reader.Buffer, reader.BufferEnd);
}
