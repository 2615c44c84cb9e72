using System.Text;

namespace KXFrameWork.Rpc.Impl;

/// <summary>
/// Calls name the same few methods and types over and over, so their strings are kept. A name that meets another in its
/// place takes the place: whatever a peer sends, there are never more than these.
/// </summary>
internal static class PackedNames
{
    private const int Places = 1 << 12;
    private const int Longest = 256;

    private static readonly string?[] names = new string?[Places];

    public static string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length > Longest)
            return Encoding.UTF8.GetString(utf8);
        var hash = new HashCode();
        hash.AddBytes(utf8);
        ref var place = ref names[hash.ToHashCode() & Places - 1];
        return place is { } known && Ascii.Equals(utf8, known) ? known : place = Encoding.UTF8.GetString(utf8);
    }
}
