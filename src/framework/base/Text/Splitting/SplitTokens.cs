using System.Runtime.CompilerServices;

namespace MLib;

/// <summary>What the split results have in common: the text and the ranges that were found in it.</summary>
internal static class SplitTokens
{
    public static ReadOnlySpan<char> Item(ReadOnlySpan<char> text, scoped ReadOnlySpan<KXRange> ranges, int index) =>
        index < ranges.Length ? ranges[index].ToSpan(text) : throw new AppCodeBugException("程序编写错误，数组下标越界");

    public static bool TryItem(
        ReadOnlySpan<char> text, scoped ReadOnlySpan<KXRange> ranges, int index, out ReadOnlySpan<char> ret)
    {
        ret = index < ranges.Length ? Item(text, ranges, index) : default;
        return index < ranges.Length;
    }

    /// <summary>Refuses more ranges than the result has room for.</summary>
    public static int CheckedSize(int maxSize, int supported)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maxSize);
        return maxSize <= supported
            ? maxSize
            : throw new AppCodeBugException($"程序编写错误，StrSplitResultEx只能支持 {supported}");
    }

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
