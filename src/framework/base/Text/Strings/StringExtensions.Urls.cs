using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

public static partial class StringExtensions
{
    /// <summary>As a parameter of an address.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? UrlEncodeG(this string? text, bool upperCase = false)
    {
        if (text.NullOrEmpty())
            return text;
        var escaped = StringBuilderByAP.Create("UrlEncodeG");
        escaped.AppendURLEncoded(text, UrlEscaping.Parameter, upperCase);
        return escaped.ToStringAndDispose();
    }

    /// <summary>Null for the empty text.</summary>
    public static string? UrlDecodeG(this string? text)
    {
        if (text.NullOrEmpty())
            return null;
        var bytes = new byte[text.Length];
        var size = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '%')
            {
                bytes[size++] = byte.Parse(text.AsSpan(i + 1, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
                i += 2;
            }
            else
                bytes[size++] = (byte)(text[i] == '+' ? ' ' : text[i]);
        }
        return bytes.FromUtf8BytesG(0, size);
    }

    /// <summary>An address as it stands in a URL: in brackets if it is of version 6.</summary>
    public static string AddBracketsToIpV6If(this string ip) => ip.Contains(':') ? "[" + ip + "]" : ip;
}
