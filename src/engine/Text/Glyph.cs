namespace Engine;

/// <summary>A character's picture at one size, in a page of the <see cref="GlyphAtlas"/>.</summary>
internal sealed class Glyph
{
    public GlyphKey Key;

    /// <summary>Another one in the same row; null for the first.</summary>
    public Glyph? Before;

    /// <summary>The glyph's place in the row.</summary>
    public int Cell;

    /// <summary>Null for a space, and once the picture had to make room for others.</summary>
    public Texture? Page;
    public int PageNumber;
    public bool IsGone;
    public int LastUsed;

    /// <summary>Where it lies in its page, in pixels.</summary>
    public int X, Y, Width, Height;

    /// <summary>From the pen's place on the baseline to the picture's top left corner, in pixels, y down.</summary>
    public int Left, Top;
}
