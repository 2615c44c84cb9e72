using System.Collections.Concurrent;

namespace MLib;

public static class StrUtils
{
    /// <summary>The string that all equal texts share.</summary>
    public static string InterG(this string value) => SharedTexts.Get(value);

    /// <summary>How many characters two texts begin with in common.</summary>
    public static int FindCommonLen(string? a, string? b, int max) => Math.Min(a.AsSpan().CommonPrefixLength(b), max);

    /// <summary>The length of the beginning that all texts share; 0 when there is nothing to compare.</summary>
    public static int FindCommonLen(params string[] strs) =>
        strs.Length < 2 ? 0 : strs.Skip(1).Aggregate(int.MaxValue, (common, one) => FindCommonLen(strs[0], one, common));

    /// <summary>What all texts begin with, and the rest of each.</summary>
    public static (string Common, string[] Rests) FindCommon(params string[] strs)
    {
        var length = FindCommonLen(strs);
        return (strs[0][..length], [.. strs.Select(one => one[length..])]);
    }
}

/// <summary>One string for all equal texts, as long as there aren't too many different ones.</summary>
internal static class SharedTexts
{
    private const int Most = 1 << 15;

    private static readonly ConcurrentDictionary<string, string> texts = new(StringComparer.Ordinal);
    private static readonly ConcurrentDictionary<string, string>.AlternateLookup<ReadOnlySpan<char>> byChars =
        texts.GetAlternateLookup<ReadOnlySpan<char>>();
    private static int count;

    public static string Get(ReadOnlySpan<char> text) => byChars.TryGetValue(text, out var known) ? known : Get(new string(text));

    public static string Get(string text)
    {
        if (texts.TryGetValue(text, out var known))
            return known;
        if (Interlocked.Increment(ref count) > Most)
        {
            texts.Clear();
            count = 0;
        }
        return texts.GetOrAdd(text, text);
    }
}
