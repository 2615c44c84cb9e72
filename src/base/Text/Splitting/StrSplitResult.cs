namespace MLib;

public static class StrSplitResult
{
    /// <summary>Cuts a text into ranges that the caller gives, on the stack for example.</summary>
    public static StrSplitResultR Create(Span<KXRange> ssiArray, ReadOnlySpan<char> str, char split) =>
        new StrSplitResultR(ssiArray, str).Split(split);
}
