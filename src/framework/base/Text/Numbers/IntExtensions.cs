using System.Buffers.Binary;
using System.Diagnostics;
using System.Numerics;

namespace MLib;

/// <summary>Numbers and digests in few characters. Such names are stored and sent, so their form stays.</summary>
public static class IntExtensions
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

    /// <summary>Keeps the largest value so far in <paramref name="old"/>, and gives it.</summary>
    public static T Max<T>(this T value, ref T old) where T : INumber<T> => old = old.Max(value);

    /// <inheritdoc cref="Max{T}(T, ref T)"/>
    public static int MaxWith(this int i, ref int j) => i.Max(ref j);

    /// <summary>Keeps the smallest value so far in <paramref name="old"/>, and gives it.</summary>
    public static T Min<T>(this T value, ref T old) where T : INumber<T> => old = old.Min(value);

    /// <summary>What is no number is never larger.</summary>
    public static T Max<T>(this T old, T value) where T : INumber<T> => value > old ? value : old;

    /// <summary>What is no number is never smaller.</summary>
    public static T Min<T>(this T old, T value) where T : INumber<T> => value < old ? value : old;

    /// <summary>The lower end wins when the ends are the wrong way round.</summary>
    public static T Between<T>(this T me, T min, T max) where T : INumber<T> => me < min ? min : me > max ? max : me;

    public static bool IsEngLetter(this char c) => char.IsAsciiLetter(c);
    public static bool IsLowerEng(this char c) => char.IsAsciiLetterLower(c);
    public static bool IsUpperEng(this char c) => char.IsAsciiLetterUpper(c);

    /// <summary>Leaves all other letters alone.</summary>
    public static char ToLowerEng(this char c) => c.IsUpperEng() ? (char)(c | 0x20) : c;

    /// <summary>The most significant byte first.</summary>
    public static void ToBytes4(this int i, byte[] buffer, int offset) => BinOp.EncodeInt(i, buffer, offset);

    /// <inheritdoc cref="ToBytes4(int, byte[], int)"/>
    public static void ToBytes4(this uint i, byte[] buffer, int offset) => BinOp.EncodeUInt(i, buffer, offset);

    /// <inheritdoc cref="ToBytes4(int, byte[], int)"/>
    public static byte[] ToBytes4(this int i)
    {
        var bytes = new byte[sizeof(int)];
        i.ToBytes4(bytes, 0);
        return bytes;
    }

    /// <inheritdoc cref="ToBytes4(int, byte[], int)"/>
    public static byte[] ToBytes4(this uint i) => ((int)i).ToBytes4();

    /// <summary>As it is written on contracts; only 0 to 10 are known.</summary>
    public static string ToCNNum(this int value) => value is >= 0 and <= 10 ? Mini.CNNums[value] : "✗";

    public static string EmptyOrFmt(this int c, string fmt) => c == 0 ? "" : fmt.f(c);

    /// <summary>The description of the highest step that the value reaches; the first one is for values below all steps.</summary>
    /// <param name="steps">Ascending.</param>
    public static string ToStrBySteps<T>(this T value, T[]? steps, string[]? descs) where T : INumber<T>
    {
        Mini.ThrowIfFalse(steps is not null && descs?.Length == steps.Length + 1, "程序编写错误：steps和desc长度不匹配");
        return descs[Array.FindLastIndex(steps, step => value >= step) + 1];
    }

    // Ticks of 100 ns, as dates have them. Whole numbers are cut off, not rounded.

    public static double TickToMS(this long end, long begin) => (end - begin) / (double)TimeSpan.TicksPerMillisecond;
    public static int TickToMSI(this long end, long begin) => (end - begin).InterToMSI();
    public static double TickToS(this long end, long begin) => (end - begin).InterToS();
    public static int TickToSI(this long end, long begin) => (int)((end - begin) / TimeSpan.TicksPerSecond);
    public static int InterToMSI(this long interval) => (int)(interval / TimeSpan.TicksPerMillisecond);
    public static double InterToS(this long interval) => interval / (double)TimeSpan.TicksPerSecond;

    // Ticks of the platform's stopwatch.

    public static double RawTickToMS(this long end, long begin) => (end - begin) * 1000.0 / Stopwatch.Frequency;
    public static int RawTickToMSI(this long end, long begin) => (end - begin).RawInterToMSI();
    public static double RawTickToS(this long end, long begin) => (end - begin) / (double)Stopwatch.Frequency;
    public static int RawTickToSI(this long end, long begin) => (int)((end - begin) / Stopwatch.Frequency);
    public static int RawInterToMSI(this long interval) => (int)(interval * 1000 / Stopwatch.Frequency);

    /// <summary>0, 1, 2 and so on, so many numbers.</summary>
    public static IEnumerable<int> TimesG(this int times) => Enumerable.Range(0, Math.Max(times, 0));

    public static void TimesG(this int times, Action<int> actionFn)
    {
        for (var i = 0; i < times; i++)
            actionFn(i);
    }

    public static void TimesG(this int times, Action actionFn) => times.TimesG(_ => actionFn());
    public static void TimesG<T>(this int times, T arg, Action<T> action) => times.TimesG(_ => action(arg));

    public static List<T> TimesG<T>(this int times, Func<T> actionFn) => [.. times.TimesG().Select(_ => actionFn())];
    public static List<T> TimesG<T>(this int times, Func<int, T> actionFn) => [.. times.TimesG().Select(actionFn)];

    /// <summary>Starts all calls on other threads and doesn't wait for them.</summary>
    public static List<Task> TimesGAsync(this int times, Action<int> actionFn) =>
        [.. times.TimesG().Select(i => Task.Run(() => actionFn(i)))];

    /// <inheritdoc cref="TimesGAsync(int, Action{int})"/>
    public static List<Task> TimesGAsync(this int times, Action actionFn) => times.TimesGAsync(_ => actionFn());
}
