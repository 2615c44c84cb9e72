/*
 * Points at a stretch of a string without copying it; the bounds are checked only when Span is
 * read.
 */
namespace MLib;

/// <summary>A part of a text.</summary>
public readonly struct StrInStr(string data, int index, int size)
{
    public readonly string Data = data;
    public readonly int Index = index;
    public readonly int Size = size;

    public StrInStr(string data) : this(data, 0, data.Length) { }

    public ReadOnlySpan<char> Span => Data.AsSpan(Index, Size);
}
