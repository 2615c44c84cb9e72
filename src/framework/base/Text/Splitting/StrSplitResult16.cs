namespace MLib;

/// <summary>The first tokens of a text, up to 16; where they are is kept in the value itself.</summary>
public struct StrSplitResult16(int maxSize, string str)
{
    public const int Supported = 16;

    private readonly string str = SubStringUtils.NotNull(str);
    private readonly int maxSize = SplitTokens.CheckedSize(maxSize, Supported);
    private SplitTokens.Room16 room;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, room[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, room[..Count], index, out ret);

    public StrSplitResult16 Split(char split)
    {
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, room[..maxSize]).Length;
        return this;
    }

    public static StrSplitResult16 Create(int maxSize, string str, char split)
    {
        var result = new StrSplitResult16(maxSize, str);
        result.Split(split);
        return result;
    }

    public static StrSplitResult16R Create(int maxSize, ReadOnlySpan<char> str, char split) =>
        StrSplitResult16R.Create(maxSize, str, split);
}
