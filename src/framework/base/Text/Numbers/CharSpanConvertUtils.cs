using System.Globalization;
using System.Numerics;
using System.Text;

namespace MLib;

/// <summary>
/// Reads numbers from parts of texts, slices too, as the platform does from whole ones. Without a provider the thread's
/// culture says how they are written.
/// </summary>
public static class CharSpanConvertUtils
{
    private const NumberStyles InvalidNumberStyles = ~(NumberStyles)1023;

    public static int ToInt32(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        style == NumberStyles.Integer && !s.IsEmpty && StrToIntExts.TryReadDigits(s, out var number)
            ? number
            : Integer<int>(s, style, provider);

    public static int ToInt32(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        s.ToSpan(large).ToInt32(style, provider);

    public static uint ToUInt32(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        Integer<uint>(s, style, provider);

    public static uint ToUInt32(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        Integer<uint>(s.ToSpan(large), style, provider);

    public static long ToInt64(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        Integer<long>(s, style, provider);

    public static long ToInt64(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        Integer<long>(s.ToSpan(large), style, provider);

    public static ulong ToUInt64(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        Integer<ulong>(s, style, provider);

    public static ulong ToUInt64(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        Integer<ulong>(s.ToSpan(large), style, provider);

    public static float ToSingle(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        Real<float>(s, style, provider);

    public static float ToSingle(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        Real<float>(s.ToSpan(large), style, provider);

    public static double ToDouble(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        Real<double>(s, style, provider);

    public static double ToDouble(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        Real<double>(s.ToSpan(large), style, provider);

    public static void ValidateParseStyleInteger(NumberStyles style)
    {
        ThrowIfUndefined(style);
        if ((style & NumberStyles.AllowHexSpecifier) != 0 && (style & ~NumberStyles.HexNumber) != 0)
            throw new ArgumentException(
                "With the AllowHexSpecifier bit set in the enum bit field, the only other valid bits that can be combined into the enum value must be a subset of those in HexNumber.");
    }

    public static void ValidateParseStyleFloatingPoint(NumberStyles style)
    {
        ThrowIfUndefined(style);
        if ((style & NumberStyles.AllowHexSpecifier) != 0)
            throw new ArgumentException("The number style AllowHexSpecifier is not supported on floating point data types.");
    }

    private static void ThrowIfUndefined(NumberStyles style)
    {
        if ((style & InvalidNumberStyles) != 0)
            throw new ArgumentException("An undefined NumberStyles value is being used.", nameof(style));
    }

    private static T Integer<T>(ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider) where T : INumber<T>
    {
        ValidateParseStyleInteger(style);
        return T.Parse(s, style, provider);
    }

    private static T Real<T>(ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider) where T : INumber<T>
    {
        ValidateParseStyleFloatingPoint(style);
        return T.Parse(s, style, provider);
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
