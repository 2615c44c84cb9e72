namespace MLib;

/// <summary>A part of a text, with the text.</summary>
public readonly record struct KXStringSlice(KXRange SSI, string Str)
{
    public static implicit operator ReadOnlySpan<char>(KXStringSlice slice) => slice.ToSpan();
}
