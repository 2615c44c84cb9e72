using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;

namespace MLib;

/// <summary>
/// Reads numbers where they stand. Those of a few digits, which is nearly all, are read here; the platform reads the
/// others, the same under every culture. No text is 0.
/// </summary>
public static class StrToIntExts
{
    // So many digits fit whatever they are, and a double holds them exactly.
    private const int IntDigits = 9;
    private const int DoubleDigits = 15;

    private static readonly double[] powersOf10 =
        [1e0, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15];

    public static int ToInt(this BufferInBuffer bib) => ToInt(bib.Span);
    public static int ToInt(this CharBufferSlice bib) => ToInt(bib.Span);
    public static int ToInt(this StrInStr bib) => ToInt(bib.Span);

    public static double ToDouble(this BufferInBuffer bib) => ToDouble(bib.Span);
    public static double ToDouble(this CharBufferSlice bib) => ToDouble(bib.Span);
    public static double ToDouble(this StrInStr bib) => ToDouble(bib.Span);

    /// <summary>For characters or the bytes of UTF-8.</summary>
    public static double ToDouble<T>(this ReadOnlySpan<T> text) where T : unmanaged, IBinaryInteger<T>
    {
        const NumberStyles style = NumberStyles.Float | NumberStyles.AllowThousands;
        var digits = SkipSign(text, out var negative);
        if (digits.Length > DoubleDigits)
            return Parse<double, T>(text, style);
        var value = 0L;
        var fraction = -1;
        foreach (var one in digits)
        {
            if (fraction >= 0)
                fraction++;
            var digit = uint.CreateTruncating(one) - '0';
            if (digit <= 9)
                value = value * 10 + digit;
            else if (fraction < 0 && one == T.CreateTruncating('.'))
                fraction = 0;
            else
                return Parse<double, T>(text, style);
        }
        var number = value / powersOf10[Math.Max(fraction, 0)];
        return negative ? -number : number;
    }

    /// <summary>Digits with at most one point and a sign in front.</summary>
    public static bool IsDouble(this BufferInBuffer bib) => IsDouble(bib.Span);

    /// <inheritdoc cref="IsDouble(BufferInBuffer)"/>
    public static bool IsDouble(this CharBufferSlice bib) => IsDouble(bib.Span);

    /// <inheritdoc cref="IsDouble(BufferInBuffer)"/>
    public static bool IsDouble(this StrInStr bib) => IsDouble(bib.Span);

    /// <summary>For a hexadecimal digit; other characters aren't refused.</summary>
    public static int HexToInt(this char hexChar) =>
        char.ToUpperInvariant(hexChar) is var c && c < 'A' ? c - '0' : c - 'A' + 10;

    /// <summary>A quick look at whether numbers are read well on a device.</summary>
    public static void SelfTest()
    {
        foreach (var (text, number) in new[] { ("123", 123), ("-123", -123), ("+123", 123), ("4567", 4567) })
        {
            var view = new BufferInBuffer(text.ToUtf8BytesG());
            Mini.ThrowIfFalse(view.ToInt() == number && view.ToDouble() == number, "数字解析错误[{0}]", text);
        }
        foreach (var text in new[] { "1.234", "+1.234", "-1.234", "0.234", "+0.234", "-0.234" })
            new BufferInBuffer(text.ToUtf8BytesG()).ToDouble().InfoToMini();
    }

    /// <summary>Only digits, and so few that they fit; none are 0.</summary>
    internal static bool TryReadDigits<T>(ReadOnlySpan<T> digits, out int value) where T : unmanaged, IBinaryInteger<T>
    {
        value = 0;
        if (digits.Length > IntDigits)
            return false;
        foreach (var one in digits)
        {
            var digit = uint.CreateTruncating(one) - '0';
            if (digit > 9)
                return false;
            value = value * 10 + (int)digit;
        }
        return true;
    }

    private static int ToInt<T>(ReadOnlySpan<T> text) where T : unmanaged, IBinaryInteger<T>
    {
        if (!TryReadDigits(SkipSign(text, out var negative), out var value))
            return Parse<int, T>(text, NumberStyles.Integer);
        return negative ? -value : value;
    }

    private static bool IsDouble<T>(ReadOnlySpan<T> text) where T : unmanaged, IBinaryInteger<T>
    {
        var digits = SkipSign(text, out _);
        var point = digits.IndexOf(T.CreateTruncating('.'));
        return point < 0 ? AllDigits(digits) : AllDigits(digits[..point]) && AllDigits(digits[(point + 1)..]);

        static bool AllDigits(ReadOnlySpan<T> some) =>
            !some.ContainsAnyExceptInRange(T.CreateTruncating('0'), T.CreateTruncating('9'));
    }

    private static ReadOnlySpan<T> SkipSign<T>(ReadOnlySpan<T> text, out bool negative)
        where T : unmanaged, IBinaryInteger<T>
    {
        negative = text.Length > 0 && text[0] == T.CreateTruncating('-');
        return negative || (text.Length > 0 && text[0] == T.CreateTruncating('+')) ? text[1..] : text;
    }

    private static TNumber Parse<TNumber, T>(ReadOnlySpan<T> text, NumberStyles style)
        where TNumber : INumberBase<TNumber>
        where T : unmanaged =>
        typeof(T) == typeof(byte)
            ? TNumber.Parse(MemoryMarshal.Cast<T, byte>(text), style, CultureInfo.InvariantCulture)
            : TNumber.Parse(MemoryMarshal.Cast<T, char>(text), style, CultureInfo.InvariantCulture);
}
