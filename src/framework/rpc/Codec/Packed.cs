using System.Buffers;
using System.Buffers.Binary;
using System.Text;

namespace KXFrameWork.Rpc.Impl;

/// <summary>The values that calls and replies are made of, low bytes first; texts come behind their length.</summary>
internal static class PackedWriting
{
    private const int ShortText = 512;

    public static void WriteInt(this KXPooledMemStream stream, int value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        stream.Write(bytes);
    }

    public static void WriteShort(this KXPooledMemStream stream, int value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(ushort)];
        BinaryPrimitives.WriteUInt16LittleEndian(bytes, (ushort)value);
        stream.Write(bytes);
    }

    public static void WriteText(this KXPooledMemStream stream, string text, Encoding encoding)
    {
        const int longestCount = 5;
        var count = encoding.GetByteCount(text);
        byte[]? rented = null;
        var bytes = count <= ShortText ? stackalloc byte[longestCount + ShortText] : rented = ArrayPool<byte>.Shared.Rent(longestCount + count);
        var length = 0;
        var left = (uint)count;
        for (; left >= 0x80; left >>= 7)
            bytes[length++] = (byte)(left | 0x80);
        bytes[length++] = (byte)left;
        length += encoding.GetBytes(text, bytes[length..]);
        stream.Write(bytes[..length]);
        if (rented is not null)
            ArrayPool<byte>.Shared.Return(rented);
    }
}

/// <summary>Reads what <see cref="PackedWriting"/> writes. Data that end too early are an <see cref="EndOfStreamException"/>.</summary>
internal ref struct PackedReader(ReadOnlySpan<byte> data)
{
    private readonly ReadOnlySpan<byte> data = data;

    public int Position { get; private set; }
    public readonly int Left => data.Length - Position;

    public int ReadInt() => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));
    public int ReadShort() => BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort)));
    public int ReadByte() => Take(1)[0];

    /// <param name="usual">What most texts are: those cost nothing.</param>
    public string ReadText(string usual)
    {
        var utf8 = TakeText();
        return Ascii.Equals(utf8, usual) ? usual : Encoding.UTF8.GetString(utf8);
    }

    /// <summary>A text of which there are few, and which come again and again.</summary>
    public string ReadName() => PackedNames.Get(TakeText());

    /// <summary>Takes a count or length that the sender names, if there can be so much.</summary>
    public ReadOnlySpan<byte> Take(int count)
    {
        if ((uint)count > (uint)Left)
            throw new EndOfStreamException();
        Position += count;
        return data.Slice(Position - count, count);
    }

    private ReadOnlySpan<byte> TakeText()
    {
        var count = 0u;
        for (var shift = 0; shift < 35; shift += 7)
        {
            var one = (uint)ReadByte();
            count |= (one & 0x7F) << shift;
            if (one < 0x80)
                return Take((int)count);
        }
        throw new FormatException("The length of a text has more than 5 bytes");
    }
}

/// <summary>
/// Calls name the same few methods and types over and over, so their strings are kept. A name that meets another in its
/// place takes the place: whatever a peer sends, there are never more than these.
/// </summary>
internal static class PackedNames
{
    private const int Places = 1 << 12;
    private const int Longest = 256;

    private static readonly string?[] names = new string?[Places];

    public static string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length > Longest)
            return Encoding.UTF8.GetString(utf8);
        var hash = new HashCode();
        hash.AddBytes(utf8);
        ref var place = ref names[hash.ToHashCode() & Places - 1];
        return place is { } known && Ascii.Equals(utf8, known) ? known : place = Encoding.UTF8.GetString(utf8);
    }
}
