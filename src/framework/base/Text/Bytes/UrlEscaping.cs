using System.Buffers;
using System.Numerics;

namespace MLib;

/// <summary>Writes bytes so that they can stand in an address: as ASCII characters, most of them as % and two digits.</summary>
/// <param name="marks">What stays as it is, beside letters and digits. A space becomes a plus.</param>
internal sealed class UrlEscaping(string marks)
{
    public static readonly UrlEscaping Form = new("!()*-._");
    public static readonly UrlEscaping Parameter = new(",-.");

    private const string LettersAndDigits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    private readonly SearchValues<byte> kept = SearchValues.Create((LettersAndDigits + marks).ToAsciiBytesG());

    public int SizeOf(ReadOnlySpan<byte> bytes)
    {
        var size = bytes.Length;
        foreach (var one in bytes)
            if (one != ' ' && !kept.Contains(one))
                size += 2;
        return size;
    }

    /// <summary>Writes characters or bytes, and tells how many.</summary>
    public int Escape<T>(ReadOnlySpan<byte> bytes, Span<T> target, bool upperCase) where T : INumberBase<T>
    {
        var digits = upperCase ? "0123456789ABCDEF" : "0123456789abcdef";
        var at = 0;
        foreach (var one in bytes)
        {
            if (kept.Contains(one))
                target[at++] = T.CreateTruncating(one);
            else if (one == ' ')
                target[at++] = T.CreateTruncating('+');
            else
            {
                target[at++] = T.CreateTruncating('%');
                target[at++] = T.CreateTruncating(digits[one >> 4]);
                target[at++] = T.CreateTruncating(digits[one & 15]);
            }
        }
        return at;
    }
}
