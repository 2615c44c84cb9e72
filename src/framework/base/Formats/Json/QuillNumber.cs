/*
 * Finds and converts numbers for QuillReader, which takes one at a time, and for QuillJSONV2,
 * which takes whole arrays through ReadArray. Length marks off a run of characters, and Read
 * converts it. Damage is a FormatException, and the caller's index then tells where.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;

namespace MLib;

/// <summary>Reads numbers out of JSON, from characters or from the bytes of UTF-8.</summary>
internal static class QuillNumber
{
    /// <summary>How much of a text can belong to one number.</summary>
    public static int Length<T>(ReadOnlySpan<T> text) where T : unmanaged, IBinaryInteger<T>
    {
        // Only the characters are checked, not their order: "12,3" gives 2, but "1-2" gives 3.
        for (var i = 0; i < text.Length; i++)
            if (ushort.CreateTruncating(text[i]) is not ((>= '0' and <= '9') or '.' or '-' or '+' or 'e' or 'E'))
                return i;
        return text.Length;
    }

    /// <summary>
    /// A run without a digit, such as "-", fails before it is converted.
    /// </summary>
    public static double Read<T>(ReadOnlySpan<T> number) where T : unmanaged, IBinaryInteger<T> =>
        number.ContainsAnyInRange(T.CreateTruncating('0'), T.CreateTruncating('9'))
            ? number.ToDouble()
            : throw new FormatException("数字没有内容");

    /// <summary>An array of nothing but numbers.</summary>
    /// <param name="at">Where it begins, and then where it ends or is damaged.</param>
    public static void ReadArray<T, TNumber>(ReadOnlySpan<T> text, ref int at, List<TNumber> numbers)
        where T : unmanaged, IBinaryInteger<T> where TNumber : INumber<TNumber>
    {
        var open = false;
        for (; at < text.Length; at++)
            switch ((char)ushort.CreateTruncating(text[at]))
            {
                case ' ' or '\n' or '\r' or '\t':
                    break;
                case '[' when !open:
                    open = true;
                    break;
                // Commas are only skipped, so [1,,2] and [1 2] both give two numbers.
                case ',' when open:
                    break;
                case ']' when open:
                    // The index stays on the bracket, and what follows it isn't looked at.
                    return;
                case '-' or (>= '0' and <= '9') when open:
                    var length = Length(text[at..]);
                    numbers.Add(Read<T, TNumber>(text.Slice(at, length)));
                    // The loop adds the last step: in [12,3] the index goes from 1 to 2, then to
                    // 3, the comma. If Read throws, the index still marks the start of the number,
                    // and numbers added earlier stay in the list.
                    at += length - 1;
                    break;
                default:
                    throw new FormatException(open ? "parseNumArray.非法TOKEN" : "parseValueNumberArray.非法TOKEN");
            }
        throw new FormatException("parseNumArray.TOKEN_NONE");
    }

    /// <summary>A double has too few digits for a long.</summary>
    private static TNumber Read<T, TNumber>(ReadOnlySpan<T> number)
        where T : unmanaged, IBinaryInteger<T> where TNumber : INumber<TNumber>
    {
        const NumberStyles style = NumberStyles.AllowLeadingSign;
        var culture = CultureInfo.InvariantCulture;
        var whole = 0L;
        // A fraction, an exponent or a value too big for a long fails TryParse and goes through
        // double. Whole numbers keep all digits: 9007199254740993 would end in 2 as a double.
        return typeof(TNumber) == typeof(long) && (typeof(T) == typeof(char)
                ? long.TryParse(MemoryMarshal.Cast<T, char>(number), style, culture, out whole)
                : long.TryParse(MemoryMarshal.AsBytes(number), style, culture, out whole))
            ? TNumber.CreateTruncating(whole)
            : TNumber.CreateTruncating(Read(number));
    }
}
