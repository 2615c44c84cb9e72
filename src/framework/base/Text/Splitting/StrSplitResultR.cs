namespace MLib;

/// <summary>The first tokens of a text, as many as the caller gives ranges for. Both stay the caller's.</summary>
public ref struct StrSplitResultR(Span<KXRange> ssiArray, ReadOnlySpan<char> str)
{
    private readonly ReadOnlySpan<char> str = str;
    private readonly Span<KXRange> ssiArray = ssiArray;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, ssiArray[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, ssiArray[..Count], index, out ret);

    public StrSplitResultR Split(char split)
    {
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, ssiArray).Length;
        return this;
    }

    public static StrSplitResultR Create(Span<KXRange> ssiArray, ReadOnlySpan<char> str, char split) =>
        StrSplitResult.Create(ssiArray, str, split);
}
