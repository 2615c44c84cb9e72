namespace MLib;

/// <summary>The first tokens of a text, any number of them; where they are is kept in a rented array. Dispose of one copy.</summary>
public struct StrSplitPooled(int maxSize, string str) : IDisposable
{
    private readonly string str = SubStringUtils.NotNull(str);
    private KXMemoryOwner<KXRange> ranges = new(maxSize);

    public int Count { get; private set; }

    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, ranges.Span[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, ranges.Span[..Count], index, out ret);

    public StrSplitPooled Split(char split)
    {
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, ranges.Span).Length;
        return this;
    }

    public void Dispose()
    {
        ranges.Dispose();
        Count = 0;
    }

    public static StrSplitPooled Create(int maxSize, string str, char split) => new StrSplitPooled(maxSize, str).Split(split);
}
