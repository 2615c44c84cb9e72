using System.Globalization;
using System.Text;

namespace MLib;

/// <summary>Numbers and texts of them. The small ones, which are written most, are shared instead of made anew.</summary>
public static partial class InitToStrExt
{
    private const int Lowest = -128;
    private const int Highest = 999;
    private const byte Zero = (byte)'0';

    private static readonly string[] IntStringCache = [.. Known().Select(i => i.ToString(CultureInfo.InvariantCulture))];
    private static readonly object[] IntBoxCache = [.. Known().Select(i => (object)i)];
    private static readonly string[] OneByteStringCache = [.. Enumerable.Range(0, 127).Select(i => ((char)i).ToString())];

    /// <summary>How many texts <see cref="GetFromKnowOrUTF8"/> didn't have to decode; threads count without a lock.</summary>
    public static int GetFromKnowCacheCount { get; private set; }

    public static string ToStringG(this int i) =>
        i is >= Lowest and <= Highest ? IntStringCache[i - Lowest] : i.ToString(CultureInfo.CurrentCulture);

    public static object ToBoxG(this int i) => i is >= Lowest and <= Highest ? IntBoxCache[i - Lowest] : i;

    /// <summary>The shared text with these UTF-8 bytes: one ASCII character, or a number up to 999; null for all others.</summary>
    public static string? TryGetKnownString(byte[] data, int index, int size)
    {
        switch (size)
        {
            case 0:
                return "";
            case 1:
                return data[index] < OneByteStringCache.Length ? OneByteStringCache[data[index]] : null;
            case 2 or 3:
                var number = 0;
                for (var i = 0; i < size; i++)
                {
                    var digit = (uint)data[index + i] - Zero;
                    if (digit > 9 || (digit == 0 && i == 0))
                        return null;
                    number = number * 10 + (int)digit;
                }
                return IntStringCache[number - Lowest];
            default:
                return null;
        }
    }

    public static string GetFromKnowOrUTF8(byte[] data, int index, int size)
    {
        if (TryGetKnownString(data, index, size) is not { } known)
            return Encoding.UTF8.GetString(data, index, size);
        GetFromKnowCacheCount++;
        return known;
    }

    private static IEnumerable<int> Known() => Enumerable.Range(Lowest, Highest - Lowest + 1);
}
