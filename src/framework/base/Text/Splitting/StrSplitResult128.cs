namespace MLib;

/// <summary>The first tokens of a text, up to 128; where they are is kept in the value itself.</summary>
public struct StrSplitResult128(int maxSize, string str)
{
    public const int Supported = 128;

    private readonly string str = SubStringUtils.NotNull(str);
    private readonly int maxSize = SplitTokens.CheckedSize(maxSize, Supported);
    private SplitTokens.Room128 room;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, room[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, room[..Count], index, out ret);

    public StrSplitResult128 Split(char split)
    {
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, room[..maxSize]).Length;
        return this;
    }

    public static StrSplitResult128 Create(int maxSize, string str, char split)
    {
        var result = new StrSplitResult128(maxSize, str);
        result.Split(split);
        return result;
    }

    public static StrSplitResult128R Create(int maxSize, ReadOnlySpan<char> str, char split) =>
        StrSplitResult128R.Create(maxSize, str, split);
}
