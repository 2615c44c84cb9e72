/*
 * Writes numbers, byte counts, speeds and tick counts as short texts, and reads some of the size
 * texts back. Integers from -128 to 999 come from arrays of ready strings and boxes that are
 * filled once, and the same strings serve UTF-8 bytes that spell such a number. Sizes choose their
 * unit by the thresholds below, and nearly all of them are then written by one helper in the
 * thread's culture. FromMBKBB reads in that culture too, so a text should be read under the
 * culture that wrote it.
 */
using System.Globalization;
using System.Text;

namespace MLib;

/// <summary>Numbers and texts of them. The small ones, which are written most, are shared instead of made anew.</summary>
public static class InitToStrExt
{
    private const int Lowest = -128;
    /// <summary>
    /// TryGetKnownString looks up any number of two or three digits without a further check, so
    /// this can't go below 999.
    /// </summary>
    private const int Highest = 999;
    private const byte Zero = (byte)'0';

    private const double KB = 1 << 10;
    private const double MB = 1 << 20;
    private const double GB = 1 << 30;

    // A unit begins at 1000 of the one below it, while it counts 1024 of them: 1023999 bytes are 1000.0KB.
    private const double FirstKB = 1000;
    /// <summary>
    /// This is 1,024,000 bytes, which are written as 1.0MB, because 1,024,000 / 1,048,576 is about
    /// 0.98.
    /// </summary>
    private const double FirstMB = 1000 * KB;
    private const double FirstGB = 1000 * MB;

    /// <summary>
    /// Made with the invariant culture, so the shared texts don't depend on the thread that happens
    /// to fill the array. The index is the number less Lowest: -128 is at 0, 0 at 128 and 999 at
    /// 1127.
    /// </summary>
    private static readonly string[] IntStringCache = [.. Known().Select(i => i.ToString(CultureInfo.InvariantCulture))];
    /// <summary>
    /// Within the range equal numbers give the same object, outside it a new one each time, so
    /// compare boxes with Equals and not by reference.
    /// </summary>
    private static readonly object[] IntBoxCache = [.. Known().Select(i => (object)i)];
    /// <summary>
    /// Holds the codes 0 to 126.
    /// </summary>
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
                // Bytes from 127 up are not in the array; those from 128 up are no whole character
                // in UTF-8 anyway.
                return data[index] < OneByteStringCache.Length ? OneByteStringCache[data[index]] : null;
            case 2 or 3:
                var number = 0;
                for (var i = 0; i < size; i++)
                {
                    // Unsigned, so a byte below '0' wraps round to a huge number and one
                    // comparison catches both sides: '/' gives 4294967295. A minus sign fails in
                    // the same way, so negative numbers are left to the decoder.
                    var digit = (uint)data[index + i] - Zero;
                    // A leading zero is refused, because "07" would otherwise come back as "7". A
                    // single "0" never gets here: it is one character long.
                    if (digit > 9 || (digit == 0 && i == 0))
                        return null;
                    number = number * 10 + (int)digit;
                }
                // For "42" this is index 42 + 128 = 170.
                return IntStringCache[number - Lowest];
            default:
                return null;
        }
    }

    public static string GetFromKnowOrUTF8(byte[] data, int index, int size)
    {
        // Empty input is known too: it gives "" and is counted.
        if (TryGetKnownString(data, index, size) is not { } known)
            return Encoding.UTF8.GetString(data, index, size);
        GetFromKnowCacheCount++;
        return known;
    }

    private static IEnumerable<int> Known() => Enumerable.Range(Lowest, Highest - Lowest + 1);

    /// <summary>
    /// The arms run from the largest unit down, and the first threshold reached wins: 999 gives
    /// 999B, 1536 gives 1.5KB. Negative sizes reach no threshold and stay in bytes.
    /// </summary>
    public static string ToGMKBB(this double sizeBytes) => sizeBytes switch
    {
        >= FirstGB => Text(sizeBytes / GB, "#,##0.###GB"),
        >= FirstMB => Text(sizeBytes / MB, "0.0MB"),
        >= FirstKB => Text(sizeBytes / KB, "0.0KB"),
        _ => Text(sizeBytes, "0B"),
    };

    public static string ToGMKBB(this ulong sizeBytes) => ToGMKBB((double)sizeBytes);
    public static string ToGMKBB(this long sizeBytes) => ToGMKBB((double)sizeBytes);

    /// <param name="mb">The words for the units.</param>
    public static string ToMBKBB(this ulong sizeBytes, string mb = "MB", string kb = "KB", string b = "B") => sizeBytes switch
    {
        < (ulong)FirstKB => sizeBytes.ToString(CultureInfo.CurrentCulture) + b,
        < (ulong)FirstMB => Text(sizeBytes / KB, "0.0") + kb,
        _ => Text(sizeBytes / MB, "0.0") + mb,
    };

    /// <inheritdoc cref="ToMBKBB(ulong, string, string, string)"/>
    public static string ToMBKBB(this long sizeBytes, string mb = "MB", string kb = "KB", string b = "B") =>
        sizeBytes < 0 ? "-" + ToMBKBB((ulong)-sizeBytes, mb, kb, b) : ToMBKBB((ulong)sizeBytes, mb, kb, b);

    /// <inheritdoc cref="ToMBKBB(ulong, string, string, string)"/>
    public static string ToMBKBB(this int sizeBytes, string mb = "MB", string kb = "KB", string b = "B") =>
        ToMBKBB((long)sizeBytes, mb, kb, b);

    /// <inheritdoc cref="ToMBKBB(ulong, string, string, string)"/>
    public static string ToMBKBB(this uint sizeBytes, string mb = "MB", string kb = "KB", string b = "B") =>
        ToMBKBB((ulong)sizeBytes, mb, kb, b);

    /// <param name="speed">Bytes per second.</param>
    public static string ToMBKBBps(this double speed) => speed switch
    {
        >= FirstMB => Text(speed / MB, "#,##0.#MBps"),
        >= FirstKB => Text(speed / KB, "0.0KBps"),
        _ => Text(speed, "0.0Bps"),
    };

    public static float ToM(this double size) => (float)size / (float)MB;
    public static float ToM(this float size) => size / (float)MB;
    public static float ToM(this long size) => size / (float)MB;
    public static float ToM(this int size) => size / (float)MB;

    public static string ToMStr(this double size, bool includeM = true) => Text(size / MB, includeM ? "0.0M" : "0.0");

    /// <summary>Reads what the texts above write, without regard to case: 1.5MB, 300KB, 100B.</summary>
    public static long FromMBKBB(this string size)
    {
        var text = size.ToUpper(CultureInfo.CurrentCulture);
        // MB and KB have to be tested before B, since they end in B as well: "1.5MB" would
        // otherwise leave "1.5M" to be parsed.
        var (unit, bytes) =
            text.EndsWithG("MB") ? (2, MB) :
            text.EndsWithG("KB") ? (2, KB) :
            text.EndsWithG("B") ? (1, 1) :
            throw new Exception($"无法解析为LONG：[{text}]");
        // The cast cuts off a fraction of a byte: 0.3KB is 307.2 and gives 307. Being checked, it
        // throws OverflowException when the product doesn't fit into a long.
        return checked((long)(double.Parse(text.AsSpan(0, text.Length - unit), CultureInfo.CurrentCulture) * bytes));
    }

    /// <summary>
    /// A millisecond has 10,000 ticks, so four decimals show every single tick: 12345 gives 1.2345.
    /// </summary>
    public static string TicksToMS(this long ticks) => Text(ticks / (double)TimeSpan.TicksPerMillisecond, "0.0000");
    public static string TicksToMS(this int ticks) => TicksToMS((long)ticks);

    /// <summary>
    /// The second pattern is for negative numbers only; zero takes the first and is written
    /// +0.0000.
    /// </summary>
    public static string TicksToMSWithSign(this long ticks) =>
        Text(ticks / (double)TimeSpan.TicksPerMillisecond, "+0.0000;-0.0000");

    private static string Text(double number, string pattern) => number.ToString(pattern, CultureInfo.CurrentCulture);
}

public static class MW
{
    public static bool NotZero(int x) => x != 0;
    public static bool IsZero(int x) => x == 0;
}
