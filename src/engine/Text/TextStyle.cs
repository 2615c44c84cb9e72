namespace Engine;

/// <summary>How a text looks. Lengths are in the units in which it is drawn.</summary>
public record struct TextStyle()
{
    /// <summary><see cref="Font.Default"/> when it is null.</summary>
    public Font? Font { get; set; }

    public float Size { get; set; } = 20;
    public Color Color { get; set; } = Color.White;

    /// <summary>Room between the letters, besides their own.</summary>
    public float Spacing { get; set; }

    /// <summary>From line to line, in sizes.</summary>
    public float LineHeight { get; set; } = 1.45f;

    public Align Across { get; set; }
    public Align Down { get; set; }

    public Color Outline { get; set; } = Color.Black;

    /// <summary>The pen that draws the outline, in sizes: half of it lies outside the letters. 0.16 suits text over pictures.</summary>
    public float OutlineWidth { get; set; }

    /// <summary>Begins a new line where the area ends.</summary>
    public bool Wrap { get; set; } = true;

    public TextOverflow Overflow { get; set; }

    /// <summary>Above 0, text that is too large for its area shrinks down to this size.</summary>
    public float SmallestSize { get; set; }
}

/// <summary>What happens to text that its area has no room for.</summary>
public enum TextOverflow
{
    /// <summary>What has no room is shown outside.</summary>
    Show,
    /// <summary>What has no room is left out.</summary>
    Cut,
    /// <summary>What has no room is left out, and "…" says so.</summary>
    Dots,
}

/// <summary>Where something smaller lies in something larger: left or top, in the middle, right or bottom.</summary>
public enum Align { Start, Middle, End }
