using System.Buffers.Binary;
using System.Text;

namespace KXFrameWork.Rpc.Impl;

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
