namespace MLib;

/// <summary>As <see cref="StrSplitResultR"/>, for a text that may not be missing.</summary>
public ref struct StrSplitResult
{
    private StrSplitResultR result;

    /// <param name="size">How many of the ranges may be used.</param>
    public StrSplitResult(Span<KXRange> ssiArray, int size, string str)
    {
        if (str is null)
            throw new NullReferenceException("程序编写错误, large不应该是NULL");
        result = new(ssiArray[..size], str);
    }

    public readonly int Count => result.Count;
    public readonly ReadOnlySpan<char> this[int index] => result[index];

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) => result.TryGetValue(index, out ret);

    public StrSplitResult Split(char split)
    {
        result.Split(split);
        return this;
    }

    public static StrSplitResult Create(Span<KXRange> ssiArray, int size, string str, char split) =>
        new StrSplitResult(ssiArray, size, str).Split(split);

    /// <summary>Cuts a text into ranges that the caller gives, on the stack for example.</summary>
    public static StrSplitResultR Create(Span<KXRange> ssiArray, ReadOnlySpan<char> str, char split) =>
        new StrSplitResultR(ssiArray, str).Split(split);
}
