using System.Collections.Concurrent;

namespace MLib;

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
