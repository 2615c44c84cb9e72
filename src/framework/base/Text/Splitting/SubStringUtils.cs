using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>Reads ranges of texts. An empty range is the empty text, wherever it lies.</summary>
public static class SubStringUtils
{
    public static ReadOnlySpan<char> ToSpan(this KXRange ssi, ReadOnlySpan<char> large) =>
        ssi.Length == 0 ? default : large[ssi.StartIndex..ssi.EndIndex];

    public static ReadOnlySpan<char> ToSpan(this KXRange ssi, string large) => ssi.ToSpan(NotNull(large).AsSpan());

    public static ReadOnlySpan<char> ToSpan(this string large, KXRange ssi) => ssi.ToSpan(large);
    public static ReadOnlySpan<char> ToSpan(this ReadOnlySpan<char> large, KXRange ssi) => ssi.ToSpan(large);
    public static ReadOnlySpan<char> ToSpan(this KXStringSlice sse) => sse.SSI.ToSpan(sse.Str);

    public static string ToNewStr(this KXStringSlice sse) => new(sse.ToSpan());
    public static string ToNewStr(this KXRange ssi, string large) => new(ssi.ToSpan(large));

    /// <summary>Pairs ranges with their text, as many as there is room for.</summary>
    public static Span<KXStringSlice> ToEx(this Span<KXRange> ssiList, string large, Span<KXStringSlice> retSrc)
    {
        var pairs = retSrc[..Math.Min(ssiList.Length, retSrc.Length)];
        for (var i = 0; i < pairs.Length; i++)
            pairs[i] = new(ssiList[i], large);
        return pairs;
    }

    internal static string NotNull([NotNull] string? large)
    {
        Mini.ThrowNullIf(large, "程序编写错误, large不应该是NULL");
        return large;
    }
}
