/*
 * Turns the value of a colour tag into a colour: the table is asked first, and only a text that
 * begins with # goes on to the parser, so "FFA500" without it fails and MarkupReader keeps the
 * colour it had.
 */
namespace Engine;

/// <summary>The colours that texts may call by name.</summary>
internal static class NamedColors
{
    /// <summary>
    /// Case doesn't matter, so "Red" finds "red". Note that "green" is #008000, while Color.Green
    /// is called "lime".
    /// </summary>
    private static readonly Dictionary<string, Color> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["red"] = Color.Red, ["blue"] = Color.Blue,
        ["green"] = Color.Parse("#008000"), ["lime"] = Color.Green, ["yellow"] = Color.Parse("#FFFF00"),
        ["orange"] = Color.Parse("#FFA500"), ["cyan"] = Color.Cyan, ["aqua"] = Color.Cyan,
        ["magenta"] = Color.Magenta, ["fuchsia"] = Color.Magenta, ["purple"] = Color.Parse("#800080"),
        ["gray"] = Color.Gray, ["grey"] = Color.Gray, ["silver"] = Color.Parse("#C0C0C0"),
        ["brown"] = Color.Parse("#A52A2A"), ["maroon"] = Color.Parse("#800000"), ["olive"] = Color.Parse("#808000"),
        ["teal"] = Color.Parse("#008080"), ["navy"] = Color.Parse("#000080"),
        ["lightblue"] = Color.Parse("#ADD8E6"), ["darkblue"] = Color.Parse("#0000A0"),
    };
    /// <summary>
    /// Searches the same table by a span, without making a string for each tag. It must stay below
    /// the table, as static fields are set in the order they are written.
    /// </summary>
    private static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> named = all.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>A name or "#RRGGBB".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color) =>
        named.TryGetValue(text, out color) || (text.StartsWith("#") && Color.TryParse(text, out color));
}
