/*
 * Parses integers and floating-point numbers from spans, or from a KXRange that selects a part of
 * a larger text. The public methods differ in the result type and lead to two generic helpers, one
 * for integers and one for floating-point numbers. Each helper checks the style first and then
 * calls the type's own Parse, which throws on text that doesn't fit. Only ToInt32 tries a shortcut
 * before that.
 */
using System.Globalization;
using System.Numerics;

namespace MLib;

/// <summary>
/// Reads numbers from parts of texts, slices too, as the platform does from whole ones. Without a provider the thread's
/// culture says how they are written.
/// </summary>
public static class CharSpanConvertUtils
{
    /// <summary>
    /// The lowest ten bits may be set. A higher one, such as AllowBinarySpecifier (1024), is
    /// refused before any parsing.
    /// </summary>
    private const NumberStyles InvalidNumberStyles = ~(NumberStyles)1023;

    /// <summary>
    /// The shortcut is tried only for the plain Integer style and text that isn't empty. What
    /// TryReadDigits declines goes to the full parser, which also throws the FormatException for
    /// empty text.
    /// </summary>
    public static int ToInt32(this ReadOnlySpan<char> s, NumberStyles style, IFormatProvider? provider = null) =>
        style == NumberStyles.Integer && !s.IsEmpty && StrToIntExts.TryReadDigits(s, out var number)
            ? number
            : Integer<int>(s, style, provider);

    /// <summary>
    /// Goes through the span overload, not straight to the helper, and so gets the shortcut too.
    /// </summary>
    public static int ToInt32(this KXRange s, string large, NumberStyles style, IFormatProvider? provider = null) =>
        s.ToSpan(large).ToInt32(style, provider);

    /// <summary>
    /// A sign may be allowed by the style, but a value below zero doesn't fit: "-1" throws
    /// OverflowException.
    /// </summary>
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

    /// <summary>
    /// Hexadecimal goes only with white space at the ends. HexNumber itself passes; HexNumber with
    /// AllowLeadingSign throws.
    /// </summary>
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

    /// <summary>
    /// Checking first means that a bad style gives an ArgumentException whatever the text is; after
    /// that the text alone decides between a result, a FormatException and an OverflowException.
    /// </summary>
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
