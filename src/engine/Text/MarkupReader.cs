using System.Globalization;

namespace Engine;

/// <summary>
/// Walks through the characters of a text and keeps what its tags say: &lt;color=red&gt;, &lt;color=#RRGGBB&gt;,
/// &lt;size=33.6&gt;, &lt;b&gt;, nested. Anything else in angle brackets is text.
/// </summary>
internal sealed class MarkupReader(string text, bool hasTags, float size)
{
    private const int LongestTag = 64;

    private readonly Stack<Color?> colors = new();
    private readonly Stack<float> sizes = new();
    private int at;
    private int bold;

    /// <summary>Null is the colour of the style.</summary>
    public Color? Color { get; private set; }
    public float Size { get; private set; } = size;
    public bool IsBold => bold > 0;

    public bool Next(out char character)
    {
        while (at < text.Length)
        {
            character = text[at];
            if (character == '<' && hasTags && text.IndexOf('>', at, Math.Min(LongestTag, text.Length - at)) is var end and > 0 && Obey(text.AsSpan(at + 1, end - at - 1)))
            {
                at = end + 1;
                continue;
            }
            at++;
            return true;
        }
        character = default;
        return false;
    }

    private bool Obey(ReadOnlySpan<char> tag)
    {
        var equals = tag.IndexOf('=');
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim().Trim('"');
        switch (equals < 0 ? tag : tag[..equals])
        {
            case var name when Is(name, "color") && equals > 0:
                colors.Push(Color);
                // An unknown colour changes nothing, but the player never sees the tag.
                if (NamedColors.TryParse(value, out var color))
                    Color = color;
                return true;
            case var name when Is(name, "size") && float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var wanted) && wanted >= 0:
                sizes.Push(Size);
                Size = wanted;
                return true;
            case var name when Is(name, "b") && equals < 0:
                bold++;
                return true;
            case var name when Is(name, "/color"):
                Color = colors.TryPop(out var before) ? before : null;
                return true;
            case var name when Is(name, "/size"):
                Size = sizes.TryPop(out var smaller) ? smaller : Size;
                return true;
            case var name when Is(name, "/b"):
                bold = Math.Max(0, bold - 1);
                return true;
            default:
                return false;
        }
    }

    private static bool Is(ReadOnlySpan<char> tag, string name) => tag.Trim().Equals(name, StringComparison.OrdinalIgnoreCase);
}

/// <summary>The colours that texts may call by name.</summary>
internal static class NamedColors
{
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
    private static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> named = all.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>A name or "#RRGGBB".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color) =>
        named.TryGetValue(text, out color) || (text.StartsWith("#") && Color.TryParse(text, out color));
}

/// <summary>
/// Tags name pure colours, made for no ground in particular. A dark text lies on paper, a light one on ink, and each has shades that
/// can be read there.
/// </summary>
internal static class TagColors
{
    private static readonly Color rise = Color.Parse("#2F8F4E"), fall = Color.Parse("#C43A2A"), value = Color.Parse("#8A5F1C"), dust = Color.Parse("#8D6F47");

    // As they are packed for drawing, so that a name and its hex value are the same.
    private static readonly Dictionary<uint, Color> onPaper = new()
    {
        [Color.Parse("#33FF33").Packed] = rise, [Color.Green.Packed] = rise, [Color.Parse("#008000").Packed] = rise,
        [Color.Red.Packed] = fall,
        [Color.Parse("#FFFF00").Packed] = value, [Color.Parse("#E08F34").Packed] = value,
        [Color.Gray.Packed] = dust, [Color.Parse("#878787").Packed] = dust,
    };

    private static readonly Dictionary<uint, Color> onInk = new()
    {
        [Color.Red.Packed] = Color.Parse("#FF6A55"),
        [Color.Parse("#FFFF00").Packed] = Color.Parse("#F7C64B"),
    };

    /// <param name="tagged">What the tag says.</param>
    /// <param name="own">What the text has without it.</param>
    public static Color Of(Color tagged, Color own) =>
        own.r * 0.3f + own.g * 0.59f + own.b * 0.11f > 0.5f ? onInk.GetValueOrDefault(tagged.Packed, tagged) :
        tagged == Color.White ? own.WithAlpha(1) : onPaper.GetValueOrDefault(tagged.Packed, tagged);
}
