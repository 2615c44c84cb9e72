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
