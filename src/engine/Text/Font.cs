using System.Text;
using static StbTrueTypeSharp.StbTrueType;

namespace Engine;

/// <summary>A font file, and the fonts that serve where it has no sign for a character.</summary>
public sealed unsafe class Font : Asset
{
    private readonly stbtt_fontinfo? info;

    /// <summary>Nobody reads it here, but <see cref="info"/> points into it.</summary>
    private readonly UnmanagedMemory? file;

    /// <param name="file">Belongs to the font from now on.</param>
    public Font(UnmanagedMemory file)
    {
        this.file = file;
        info = new();
        fixed (byte* bytes = file.Bytes)
        {
            // Below 0 it is neither a font nor a collection of fonts.
            if (file.Length <= 12 || stbtt_GetFontOffsetForIndex(bytes, 0) is not (>= 0 and var start) || stbtt_InitFont(info, bytes, start) == 0)
                throw new InvalidDataException("This is no readable font");
        }
        EmScale = stbtt_ScaleForMappingEmToPixels(info, 1);
    }

    private Font() { }

    /// <summary>
    /// Serves where a style names no font. Until the program sets one, every character is a box of fixed width, so that
    /// layouts work without any file.
    /// </summary>
    public static Font Default { get; set; } = new() { Name = "none" };

    /// <summary>Asked in turn for the characters that this font lacks.</summary>
    public Font[] Fallbacks { get; set; } = [];

    /// <summary>What &lt;b&gt; stands for; null is this font itself.</summary>
    public Font? Bold { get; set; }

    /// <summary>If one letter is missing, the whole text is set in the first fallback that has them all: for brush scripts.</summary>
    public bool FallsBackWhole { get; set; }

    // A font leads its reader through the memory, and one that was made for it leads him anywhere.
    internal static Font Of(AssetFile file) =>
        Assets.IsTrusted(file.Key) ? new(file.Read()) : throw new InvalidDataException("Only the game itself brings fonts");

    internal float EmScale { get; }
    internal stbtt_fontinfo? Info => info;

    public bool Has(int character) => GlyphOf(character) != 0;

    /// <summary>0 is the sign for a missing character.</summary>
    internal int GlyphOf(int character) => info is null ? character : stbtt_FindGlyphIndex(info, character);

    /// <summary>In sizes.</summary>
    internal float AdvanceOf(int glyph)
    {
        if (info is null)
            return glyph >= 0x2E80 ? 1 : 0.5f;
        int advance, bearing;
        stbtt_GetGlyphHMetrics(info, glyph, &advance, &bearing);
        return advance * EmScale;
    }

    /// <summary>The font that begins to draw a text: this, unless it <see cref="FallsBackWhole"/> and lacks something.</summary>
    internal Font ForWhole(string text)
    {
        if (!FallsBackWhole || HasAll(text))
            return this;
        foreach (var other in Fallbacks)
        {
            if (other.HasAll(text))
                return other;
        }
        return Fallbacks is [var first, ..] ? first : this;
    }

    /// <summary>Letters and digits: nobody sees from which font a dot comes.</summary>
    private bool HasAll(string text)
    {
        foreach (var rune in text.EnumerateRunes())
        {
            if (Rune.IsLetterOrDigit(rune) && !Has(rune.Value))
                return false;
        }
        return true;
    }

    /// <summary>The font that draws a character: this, a fallback, one of the system, or this again with its sign for "missing".</summary>
    internal Font For(int character, out int glyph)
    {
        if ((glyph = GlyphOf(character)) != 0)
            return this;
        foreach (var other in Fallbacks)
        {
            if ((glyph = other.GlyphOf(character)) != 0)
                return other;
        }
        foreach (var other in SystemFonts.All)
        {
            if ((glyph = other.GlyphOf(character)) != 0)
                return other;
        }
        return this;
    }
}
