namespace Engine;

/// <summary>Size and pen are in quarters of a pixel; the pen is 0 for the letter itself, else the width of its outline.</summary>
internal readonly record struct GlyphKey(Font Font, int Glyph, int Size, int Pen);
