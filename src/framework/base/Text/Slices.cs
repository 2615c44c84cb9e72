using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace MLib;

/// <summary>A part of a text that somebody else holds. The end is the index behind the last character.</summary>
public readonly record struct KXRange(int StartIndex, int EndIndex)
{
    public int Length => EndIndex - StartIndex;
}

/// <summary>A part of a text, with the text.</summary>
public readonly record struct KXStringSlice(KXRange SSI, string Str)
{
    public static implicit operator ReadOnlySpan<char>(KXStringSlice slice) => slice.ToSpan();
}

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

/// <summary>A part of an array of characters.</summary>
public readonly struct CharBufferSlice(char[] data, int index, int size)
{
    public readonly char[] Data = data;
    public readonly int Index = index;
    public readonly int Size = size;

    public CharBufferSlice(char[] data) : this(data, 0, data.Length) { }

    public char this[int i] => Data[Index + i];
    public ReadOnlySpan<char> Span => new(Data, Index, Size);
    public override string ToString() => new(Span);
}

/// <summary>A part of an array of bytes, which hold UTF-8 where they are text.</summary>
public readonly struct BufferInBuffer(byte[] data, int index, int size)
{
    public readonly byte[] Data = data;
    public readonly int Index = index;
    public readonly int Size = size;

    public BufferInBuffer(byte[] data) : this(data, 0, data.Length) { }

    public byte this[int i] => Data[Index + i];
    public ReadOnlySpan<byte> Span => new(Data, Index, Size);
    public override string ToString() => Encoding.UTF8.GetString(Span);
}

/// <summary>A part of a text.</summary>
public readonly struct StrInStr(string data, int index, int size)
{
    public readonly string Data = data;
    public readonly int Index = index;
    public readonly int Size = size;

    public StrInStr(string data) : this(data, 0, data.Length) { }

    public ReadOnlySpan<char> Span => Data.AsSpan(Index, Size);
}
