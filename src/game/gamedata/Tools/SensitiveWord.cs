using System.Text;
using System.Text.RegularExpressions;

namespace RV58;

/// <summary>Words that players may not write to others. Loaded when somebody first asks.</summary>
public static partial class SensitiveWord
{
    private const string File = "Assets/StreamingAssets/kxframework_filter.bytes";

    private static readonly Lock gate = new();
    private static IReadOnlyList<string>? words;

    public static void Reset()
    {
        lock (gate)
            words = Read();
    }

    public static bool Match(string str) => Match(str, out _);

    /// <param name="word">The first that was found.</param>
    public static bool Match(string str, out string? word)
    {
        if (words is null)
            Reset();
        // Signs between the letters don't hide a word.
        var letters = Signs().Replace(str, "").ToLowerInvariant();
        word = words!.FirstOrDefault(word => letters.Contains(word.ToLowerInvariant(), StringComparison.Ordinal));
        return word is not null;
    }

    private static IReadOnlyList<string> Read()
    {
        try
        {
            using var stream = Solo<IBinaryResourceLoader>.I!.CreateStreamFromCEBinary(File) ?? throw new FileNotFoundException(File);
            using var reader = new StreamReader(stream, Encoding.UTF8);
            return [.. reader.ReadToEnd().Split('\r', '\n').Select(line => line.Trim()).Where(line => line.Length > 0 && !Heading().IsMatch(line)).Distinct()];
        }
        catch (Exception)
        {
            // Whatever is wrong with the list: people can talk and take names without it.
            KXUtils.LogError("加载Filter失败");
            return [];
        }
    }

    [GeneratedRegex(@"[\W]+")]
    private static partial Regex Signs();

    [GeneratedRegex("filter[0-9].[0-9]")]
    private static partial Regex Heading();
}
