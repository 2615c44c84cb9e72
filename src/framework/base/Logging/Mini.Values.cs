using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

// Values that everybody shares, and small things to do with them.
public static partial class Mini
{
    public const char DirectorySeparatorChar = '\\';
    public const char AltDirectorySeparatorChar = '/';
    public static readonly char[] DirSeps = [DirectorySeparatorChar, AltDirectorySeparatorChar];

    public static readonly byte[] EmptyBytes = [];
    public static readonly object?[] EmptyObjects = [];
    public static readonly string[] EmptyStrings = [];

    /// <summary>Shared: never add to it.</summary>
    public static readonly Dictionary<string, string> EmptyStrDict = [];

    /// <summary>The formal numerals from 0 to 10.</summary>
    public static readonly string[] CNNums = ["零", "壹", "贰", "叁", "肆", "伍", "陆", "柒", "捌", "玖", "拾"];

    public static readonly string[] Poets =
        ["屈原", "陶渊明", "王维", "李白", "杜甫", "白居易", "李商隐", "苏轼", "李清照", "辛弃疾"];

    /// <summary>Chinese as written in China; null on a system without it.</summary>
    public static readonly CultureInfo? CultureInfoZhCN = DefaultOnException(null, static () => (CultureInfo?)new CultureInfo(2052));

    /// <summary>The order in which people look for names.</summary>
    public static readonly Comparison<string?> StringCompare =
        static (a, b) => CultureInfo.CurrentCulture.CompareInfo.Compare(a, b);

    /// <summary>Text that trips up careless codecs.</summary>
    public const string UnicodeSample = "༺མེ་ཏོག༻ 👨‍👩‍👧‍👦 😀 ₪ ❤ ← ★ カタカナ 𐐷 青岚谷";

    public const string SceneExt = ".scene";

    // Guards of code that must stay referenced but never run.
    public static bool AlwaysTrue { get; set; } = true;
    public static bool AlwaysFalse { get; set; }

    public static Random Rnd => Random.Shared;

    public static T[] Empty<T>() => [];
    public static List<T> NewList<T>(params ReadOnlySpan<T> items) => [.. items];

    /// <summary>
    /// To text or to a number, from numbers of any type and from their texts; nearest whole number, ties to even, and
    /// null is 0. Anything else has to be a T already.
    /// </summary>
    public static T SmartConvert<T>(object? value)
    {
        var culture = CultureInfo.InvariantCulture;
        object? converted =
            typeof(T) == typeof(string) ? value?.ToString()
            : typeof(T) == typeof(int) ? Convert.ToInt32(value, culture)
            : typeof(T) == typeof(long) ? Convert.ToInt64(value, culture)
            : typeof(T) == typeof(float) ? Convert.ToSingle(value, culture)
            : typeof(T) == typeof(double) ? Convert.ToDouble(value, culture)
            : value;
        return (T)converted!;
    }

    /// <summary>As == has it: a NaN equals nothing.</summary>
    public static bool SmartEquals<T>(T a, T b) => (a, b) switch
    {
        (float x, float y) => x == y,
        (double x, double y) => x == y,
        _ => EqualityComparer<T>.Default.Equals(a, b),
    };

    public static int CompareByKey<T>(KeyValuePair<string, T> a, KeyValuePair<string, T> b) => StringCompare(a.Key, b.Key);

    public static int Min(int a, int b) => Math.Min(a, b);
    public static long Min(long a, long b) => Math.Min(a, b);
    public static DateTime Min(DateTime a, DateTime b) => a < b ? a : b;
    public static DateTime Max(DateTime a, DateTime b) => a < b ? b : a;
    public static DateTime Early(DateTime a, DateTime b) => a > b ? b : a;
    public static int Max(int a, int b, int c) => Math.Max(Math.Max(a, b), c);
    public static uint Max(uint a, uint b, uint c) => Math.Max(Math.Max(a, b), c);
    public static uint Bound(uint lower, uint middle, uint upper) => Math.Min(Math.Max(lower, middle), upper);
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    public static int MakeArgb(byte alpha, byte red, byte green, byte blue) => alpha << 24 | red << 16 | green << 8 | blue;
    public static int MakeArgb(byte red, byte green, byte blue) => MakeArgb(255, red, green, blue);

    /// <summary>A number in a radix from 2 to 36.</summary>
    public static string itoa(int n, int radix)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(radix, 2);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(radix, 36);
        Span<char> digits = stackalloc char[33];
        var at = digits.Length;
        var rest = Math.Abs((long)n);
        do
        {
            digits[--at] = "0123456789abcdefghijklmnopqrstuvwxyz"[(int)(rest % radix)];
            rest /= radix;
        }
        while (rest != 0);
        if (n < 0)
            digits[--at] = '-';
        return new string(digits[at..]);
    }

    /// <summary>Replaces a shared number by what becomes of it, and returns what it was.</summary>
    /// <param name="update">May run more than once.</param>
    public static int InterlockedCombine(ref int location, Func<int, int> update)
    {
        while (true)
        {
            var before = Volatile.Read(ref location);
            if (Interlocked.CompareExchange(ref location, update(before), before) == before)
                return before;
        }
    }

    public static int InterlockedMax0(ref int location, int value) => InterlockedMax(ref location, value);

    /// <summary>Raises a shared number to at least the value and returns what it was.</summary>
    public static int InterlockedMax(ref int location, int value)
    {
        var before = Volatile.Read(ref location);
        while (before < value && Interlocked.CompareExchange(ref location, value, before) is var seen && seen != before)
            before = seen;
        return before;
    }

    public static long InterlockedMax(ref long location, long value)
    {
        var before = Volatile.Read(ref location);
        while (before < value && Interlocked.CompareExchange(ref location, value, before) is var seen && seen != before)
            before = seen;
        return before;
    }

    /// <summary>Random bytes, at least <paramref name="minSize"/> and fewer than <paramref name="maxSize"/>.</summary>
    public static byte[] CreateRandomBytes(int minSize, int maxSize)
    {
        var bytes = new byte[Rnd.Next(minSize, maxSize)];
        Rnd.NextBytes(bytes);
        return bytes;
    }

    /// <summary>Not random at all: the digits, over and over.</summary>
    public static string CreateRandomString(int size) =>
        string.Create(size, 0, static (text, _) =>
        {
            for (var i = 0; i < text.Length; i++)
                text[i] = (char)('0' + i % 10);
        });

    public static string GetPoet(int i) => Poets[i % Poets.Length];

    /// <summary>The one empty array of a type.</summary>
    public static class EmptyArray<T>
    {
        public static T[] Value => [];
    }

    public interface IReadOnlyEasyDict<in K, V>
    {
        V this[K key] { get; }
        bool ContainsKey(K key);
        bool TryGetValue(K key, [MaybeNullWhen(false)] out V value);
    }

    /// <summary>Reads several dictionaries as one: the first that has a key answers.</summary>
    public sealed class ReadOnlyMultiDict<K, V>(params IReadOnlyDictionary<K, V>?[]? dicts) : IReadOnlyEasyDict<K, V>
    {
        private readonly IReadOnlyDictionary<K, V>[] dicts = [.. (dicts ?? []).OfType<IReadOnlyDictionary<K, V>>()];

        public V this[K key] =>
            TryGetValue(key, out var value) ? value : throw new KeyNotFoundException($"字典里面没有这个KEY: [{key}]");

        public bool ContainsKey(K key) => TryGetValue(key, out _);

        public bool TryGetValue(K key, [MaybeNullWhen(false)] out V value)
        {
            foreach (var dict in dicts)
                if (dict.TryGetValue(key, out value))
                    return true;
            value = default;
            return false;
        }
    }

    [return: NotNullIfNotNull(nameof(dict))]
    public static IReadOnlyEasyDict<K, V>? SafeToROEasy<K, V>(this IReadOnlyDictionary<K, V>? dict) =>
        dict is null ? null : new ReadOnlyMultiDict<K, V>(dict);

    public static bool SafeContainsKey<K, V>([NotNullWhen(true)] this IReadOnlyEasyDict<K, V>? view, K key) =>
        view is not null && view.ContainsKey(key);

    public static bool SafeTryGetValue<K, V>(
        [NotNullWhen(true)] this IReadOnlyEasyDict<K, V>? view, K key, [MaybeNullWhen(false)] out V value)
    {
        if (view is not null)
            return view.TryGetValue(key, out value);
        value = default;
        return false;
    }

    public static string NowShort => Now("HH:mm:ss.fff");
    public static string NowLong => Now("yyyy-MMdd HH:mm:ss.fff");
    public static string NowAsFileName => Now("yyyy_MMdd_HHmmss");

    /// <summary>The time since the process began, as a clock shows it: after a day it begins anew.</summary>
    public static string GNowShort => SharedG.Elapsed.ToString(@"hh\:mm\:ss\.fff", CultureInfo.InvariantCulture);

    public static string ProcessAge => SharedG.FromBoot;
    public static Stopwatch StartNewSW() => Stopwatch.StartNew();

    /// <summary>Writes who called, a line for each step. Never throws.</summary>
    public static void ShowFullStackTrace(bool warn)
    {
        var trace = new StackTrace(1, DebugFileInfo.Has);
        EatException(() =>
        {
            foreach (var line in trace.ToStringG().Split(['\r', '\n']))
                if (line.Visible())
                    InfoOrWarn(warn, line);
        });
    }

    /// <summary>Ends a console tool that a person started: returns its exit code after a key was pressed.</summary>
    public static int KeyAndExit()
    {
        Success("请按任意键退出");
        Console.ReadKey(intercept: true);
        KXLogManager.Flush();
        KXLogManager.ShutDown();
        Thread.Sleep(100);
        return 0;
    }

    private static string Now(string format) => DateTime.Now.ToString(format, CultureInfo.InvariantCulture);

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
