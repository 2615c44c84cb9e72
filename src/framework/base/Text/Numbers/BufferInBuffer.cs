using System.Text;

namespace MLib;

/// <summary>A part of an array of bytes, which hold UTF-8 where they are text.</summary>
public readonly struct BufferInBuffer(byte[] data, int index, int size)
{
    public readonly byte[] Data = data;
    public readonly int Index = index;
    public readonly int Size = size;

    public BufferInBuffer(byte[] data) : this(data, 0, data.Length) { }

    public byte this[int i] => Data[Index + i];
    public ReadOnlySpan<byte> Span => new(Data, Index, Size);
    public override string ToString() => Encoding.UTF8.GetString(Span);
}
