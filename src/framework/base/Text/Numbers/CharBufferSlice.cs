/*
 * Shows Size characters of an array from Index on without copying them, so later writes to the
 * array show through until ToString makes a text.
 */
namespace MLib;

/// <summary>A part of an array of characters.</summary>
public readonly struct CharBufferSlice(char[] data, int index, int size)
{
    public readonly char[] Data = data;
    public readonly int Index = index;
    public readonly int Size = size;

    public CharBufferSlice(char[] data) : this(data, 0, data.Length) { }

    /// <summary>
    /// Counted from Index: with Index 5, this[2] reads Data[7].
    /// </summary>
    public char this[int i] => Data[Index + i];
    public ReadOnlySpan<char> Span => new(Data, Index, Size);
    public override string ToString() => new(Span);
}
