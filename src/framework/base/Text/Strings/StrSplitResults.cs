/*
 * Splits a text into a limited number of tokens without making a string for each: only ranges are
 * stored, and a token is sliced out of the text when it is read. The types differ in where the
 * ranges live: inside the value, in a rented array or in a span of the caller's. Create builds a
 * value and calls Split, which has CharSpanSplitCore fill the ranges and sets Count. The indexers
 * and TryGetValue then read through SplitTokens, limited to Count, so before Split there is
 * nothing to read. These are structs: Split changes the value it is called on and returns a copy
 * of it.
 */
using System.Runtime.CompilerServices;

namespace MLib;

/// <summary>The first tokens of a text, up to 16; where they are is kept in the value itself.</summary>
public struct StrSplitResult16(int maxSize, string str)
{
    /// <summary>
    /// Sets both the limit that is checked and the length of Room16, so the two cannot drift apart.
    /// </summary>
    public const int Supported = 16;

    private readonly string str = SubStringUtils.NotNull(str);
    /// <summary>
    /// Checked once here, so that slicing the room to maxSize in Split stays within its bounds.
    /// </summary>
    private readonly int maxSize = SplitTokens.CheckedSize(maxSize, Supported);
    /// <summary>
    /// May not be readonly, because Split needs a writable span over it.
    /// </summary>
    private SplitTokens.Room16 room;

    public int Count { get; private set; }

    /// <summary>
    /// Slicing to Count hides the slots that Split did not fill, so an index that is within maxSize
    /// but not below Count is refused too.
    /// </summary>
    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, room[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, room[..Count], index, out ret);

    public StrSplitResult16 Split(char split)
    {
        // Null stands for no trim characters. The length of what comes back is the number of
        // ranges filled, at most maxSize.
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, room[..maxSize]).Length;
        return this;
    }

    public static StrSplitResult16 Create(int maxSize, string str, char split)
    {
        // Split has to run on this local: it fills the local's own room, and the copy it returns
        // can be ignored.
        var result = new StrSplitResult16(maxSize, str);
        result.Split(split);
        return result;
    }

    /// <summary>
    /// Taken for a span; a string goes to the overload above, as an exact type wins over a
    /// conversion.
    /// </summary>
    public static StrSplitResult16R Create(int maxSize, ReadOnlySpan<char> str, char split) =>
        StrSplitResult16R.Create(maxSize, str, split);
}

/// <summary>As <see cref="StrSplitResult16"/>, over characters that the caller keeps alive.</summary>
public ref struct StrSplitResult16R(int maxSize, ReadOnlySpan<char> str)
{
    /// <summary>
    /// In an initializer the name means the constructor's parameter, in the members below it means
    /// this field.
    /// </summary>
    private readonly ReadOnlySpan<char> str = str;
    private readonly int maxSize = SplitTokens.CheckedSize(maxSize, StrSplitResult16.Supported);
    private SplitTokens.Room16 room;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<char> this[int index] => SplitTokens.Item(str, room[..Count], index);

    public readonly bool TryGetValue(int index, out ReadOnlySpan<char> ret) =>
        SplitTokens.TryItem(str, room[..Count], index, out ret);

    public StrSplitResult16R Split(char split)
    {
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, room[..maxSize]).Length;
        return this;
    }

    public static StrSplitResult16R Create(int maxSize, ReadOnlySpan<char> str, char split)
    {
        var result = new StrSplitResult16R(maxSize, str);
        result.Split(split);
        return result;
    }
}

/// <summary>The first tokens of a text, up to 128; where they are is kept in the value itself.</summary>
public struct StrSplitResult128(int maxSize, string str)
{
    public const int Supported = 128;

    private readonly string str = SubStringUtils.NotNull(str);
    private readonly int maxSize = SplitTokens.CheckedSize(maxSize, Supported);
    /// <summary>
    /// Lies inside the value, so passing the value on copies all 128 ranges, however few are in
    /// use.
    /// </summary>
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
        // No slice to a maximum as in the fixed sizes: the length of the rented span is the limit.
        Count = CharSpanSplitCore.TrimThenSplitG(str, null, split, ranges.Span).Length;
        return this;
    }

    public void Dispose()
    {
        ranges.Dispose();
        // Clears this copy only. Another copy keeps its Count and must not be read any more, as
        // the array has been given back.
        Count = 0;
    }

    /// <summary>
    /// The value that was built first is dropped, so the returned copy is the one to dispose of.
    /// </summary>
    public static StrSplitPooled Create(int maxSize, string str, char split) => new StrSplitPooled(maxSize, str).Split(split);
}

/// <summary>As <see cref="StrSplitResultR"/>, for a text that may not be missing.</summary>
public ref struct StrSplitResult
{
    /// <summary>
    /// Not readonly, or Split would work on a hidden copy and the new Count would be lost.
    /// </summary>
    private StrSplitResultR result;

    /// <param name="size">How many of the ranges may be used.</param>
    public StrSplitResult(Span<KXRange> ssiArray, int size, string str)
    {
        // Must be tested while it is still a string: as a span, null would pass for an empty text.
        if (str is null)
            throw new NullReferenceException("程序编写错误, large不应该是NULL");
        // Throws if size is more than the ranges given, so that fails here and not during Split.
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

/// <summary>The first tokens of a text, as many as the caller gives ranges for. Both stay the caller's.</summary>
public ref struct StrSplitResultR(Span<KXRange> ssiArray, ReadOnlySpan<char> str)
{
    private readonly ReadOnlySpan<char> str = str;
    /// <summary>
    /// Copies share these ranges, unlike those with a room of their own. A second split into the
    /// same span changes what an earlier result reads, while that one's Count stays.
    /// </summary>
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

/// <summary>What the split results have in common: the text and the ranges that were found in it.</summary>
internal static class SplitTokens
{
    /// <summary>
    /// The scoped ranges promise the compiler that the returned span points into the text only.
    /// Without that, the indexers could not return it, as their ranges may lie inside the value
    /// itself.
    /// </summary>
    public static ReadOnlySpan<char> Item(ReadOnlySpan<char> text, scoped ReadOnlySpan<KXRange> ranges, int index) =>
        index < ranges.Length ? ranges[index].ToSpan(text) : throw new AppCodeBugException("程序编写错误，数组下标越界");

    public static bool TryItem(
        ReadOnlySpan<char> text, scoped ReadOnlySpan<KXRange> ranges, int index, out ReadOnlySpan<char> ret)
    {
        // An empty token gives an empty span as well, so only the returned bool tells it from a
        // missing one.
        ret = index < ranges.Length ? Item(text, ranges, index) : default;
        return index < ranges.Length;
    }

    /// <summary>Refuses more ranges than the result has room for.</summary>
    public static int CheckedSize(int maxSize, int supported)
    {
        // Zero is allowed and leaves room for no token. With a limit of 16, 16 passes and 17
        // throws.
        ArgumentOutOfRangeException.ThrowIfNegative(maxSize);
        return maxSize <= supported
            ? maxSize
            : throw new AppCodeBugException($"程序编写错误，StrSplitResultEx只能支持 {supported}");
    }

    /// <summary>
    /// The runtime repeats the one field as often as the attribute says, so no second field may be
    /// added. The elements are reached by index or slice, not by the field's name.
    /// </summary>
    [InlineArray(StrSplitResult16.Supported)]
    public struct Room16
    {
        private KXRange first;
    }

    [InlineArray(StrSplitResult128.Supported)]
    public struct Room128
    {
        private KXRange first;
    }
}
