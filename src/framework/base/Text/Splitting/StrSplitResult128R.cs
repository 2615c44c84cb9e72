namespace MLib;

/// <summary>As <see cref="StrSplitResult128"/>, over characters that the caller keeps alive.</summary>
public ref struct StrSplitResult128R(int maxSize, ReadOnlySpan<char> str)
{
    private readonly ReadOnlySpan<char> str = str;
    private readonly int maxSize = SplitTokens.CheckedSize(maxSize, StrSplitResult128.Supported);
    private SplitTokens.Room128 room;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, room[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, room[..Count], index, out ret);

    public StrSplitResult128R Split(char split)
    {
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, room[..maxSize]).Length;
        return this;
    }

    public static StrSplitResult128R Create(int maxSize, ReadOnlySpan<char> str, char split)
    {
        var result = new StrSplitResult128R(maxSize, str);
        result.Split(split);
        return result;
    }
}
