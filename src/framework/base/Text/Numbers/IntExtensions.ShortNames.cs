using System.Buffers.Binary;

namespace MLib;

/// <summary>Numbers and digests in few characters. Such names are stored and sent, so their form stays.</summary>
public static partial class IntExtensions
{
    private const string Digits = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>A short name for any text: its digest in at most 22 letters and digits.</summary>
    public static string MD5ShortG(this string str) => str.MD5Short(62);

    /// <summary>As <see cref="MD5ShortG"/>, without capitals: at most 26 characters.</summary>
    public static string MD5ShortGSmall(this string str) => str.MD5Short(36);

    /// <param name="radix">From 10 to 62; what lies outside counts as the nearer end.</param>
    public static string ToHexG(this ulong value, int radix = 100)
    {
        var radixUsed = (ulong)Math.Clamp((uint)radix, 10, 62);
        Span<char> digits = stackalloc char[20];
        var at = digits.Length;
        do
        {
            digits[--at] = Digits[(int)(value % radixUsed)];
            value /= radixUsed;
        }
        while (value != 0);
        return new(digits[at..]);
    }

    /// <inheritdoc cref="ToHexG(ulong, int)"/>
    public static string ToHexG(this uint value, int radix = 100) => ((ulong)value).ToHexG(radix);

    /// <summary>Writes the bits, as if there were no sign.</summary>
    /// <inheritdoc cref="ToHexG(ulong, int)"/>
    public static string ToHexG(this long value, int radix = 100) => ((ulong)value).ToHexG(radix);

    /// <inheritdoc cref="ToHexG(long, int)"/>
    public static string ToHexG(this int value, int radix = 100) => ((uint)value).ToHexG(radix);

    private static string MD5Short(this string str, int radix)
    {
        var digest = str.ToUtf8BytesG().MD5Bin();
        return BinaryPrimitives.ReadUInt64LittleEndian(digest).ToHexG(radix)
            + BinaryPrimitives.ReadUInt64LittleEndian(digest.AsSpan(sizeof(ulong))).ToHexG(radix);
    }
}
