namespace MLib;

/// <summary>Searches that take null for the empty text.</summary>
public static class CharSpanSimpleUtils
{
    public static bool ContainsG(this ReadOnlySpan<char> s, char c) => s.Contains(c);

    /// <summary>For strings too. The empty text is in every other.</summary>
    public static bool ContainsG(this ReadOnlySpan<char> str, ReadOnlySpan<char> sub) => str.IndexOf(sub) >= 0;

    public static bool ContainsG(this string? str, ReadOnlySpan<char> sub) => str.AsSpan().ContainsG(sub);
    public static bool PartOf(this ReadOnlySpan<char> sub, ReadOnlySpan<char> whole) => whole.ContainsG(sub);
    public static bool PartOf(this string? sub, ReadOnlySpan<char> whole) => whole.ContainsG(sub);
}
