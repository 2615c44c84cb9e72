using System.Diagnostics.CodeAnalysis;

namespace MLib;

public static partial class Mini
{
    /// <summary>Escapes bytes for a form or an address. The buffer belongs to the caller.</summary>
    public static BufferFromPool UrlEncode(string owner, byte[]? bytes, int offset, int count)
    {
        if (!ValidateUrlEncodingParameters(bytes, offset, count))
            return default;
        var range = bytes.AsSpan(offset, count);
        var escaped = BufferFromPool.Rent(owner, UrlEscaping.Form.SizeOf(range), sizeSet: true);
        UrlEscaping.Form.Escape(range, escaped.Data.AsSpan(), upperCase: false);
        return escaped;
    }

    /// <summary>False when there is nothing to encode, since there are no bytes.</summary>
    public static bool ValidateUrlEncodingParameters([NotNullWhen(true)] byte[]? bytes, int offset, int count)
    {
        if (bytes is null && count == 0)
            return false;
        ArgumentNullException.ThrowIfNull(bytes);
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)offset, (uint)bytes.Length, nameof(offset));
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)count, (uint)(bytes.Length - offset), nameof(count));
        return true;
    }

    /// <summary>The character needs no escaping.</summary>
    public static bool IsUrlSafeChar(char ch) => char.IsAsciiLetterOrDigit(ch) || ch is '!' or '(' or ')' or '*' or '-' or '.' or '_';

    /// <summary>The digit of a number from 0 to 15.</summary>
    public static char IntToHex(int n) => (char)(n < 10 ? '0' + n : 'a' + n - 10);
}
