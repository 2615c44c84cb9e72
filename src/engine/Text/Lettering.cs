using System.Runtime.InteropServices;
using Vector = System.Numerics.Vector3;

namespace Engine;

/// <summary>
/// The pictures of a text's letters, ready to be drawn again: rasterised for the size that they have on the screen and
/// placed on whole pixels.
/// </summary>
internal sealed class Lettering
{
    /// <summary>The middle of a line lies this far above its baseline, in sizes: half of a Chinese character.</summary>
    private const float Middle = 0.38f;

    private readonly List<Picture> pictures = [];
    private GlyphAtlas? atlas;
    private bool isComplete;
    private float pixels, lastPixels;

    /// <summary>The text or its room is another one.</summary>
    public void Forget() => (isComplete, lastPixels) = (false, 0);

    /// <summary>Makes the pictures for the size that the text has in the painter now, whatever it begins with.</summary>
    public void Expect(Painter painter, TextBlock text)
    {
        var corner = new Vector3(text.Area.x, text.Area.Top, 0);
        var at = painter.ToPixel(corner);
        (isComplete, pixels) = (false, MathF.Max((painter.ToPixel(corner + Vector3.Right) - at).Length, (painter.ToPixel(corner - Vector3.Up) - at).Length));
        lastPixels = pixels;
    }

    public void Draw(Painter painter, TextBlock text, int characters)
    {
        var corner = new Vector3(text.Area.x, text.Area.Top, 0);
        Vector2 at = painter.ToPixel(corner), right = painter.ToPixel(corner + Vector3.Right) - at, down = painter.ToPixel(corner - Vector3.Up) - at;
        var unit = MathF.Max(right.Length, down.Length);
        // Seen from the edge, or from behind.
        if (!(unit > 0.001f && unit < 10_000))
            return;
        Settle(unit);
        if (Same(unit, pixels) && right.x > 0 && down.y > 0 && MathF.Abs(right.y) + MathF.Abs(down.x) < 0.001f * unit)
            corner += new Vector3((MathF.Round(at.x) - at.x) / unit, (at.y - MathF.Round(at.y)) / unit, 0);

        if (!isComplete || atlas != painter.Glyphs || HasGaps())
            Collect(painter.Glyphs, text);
        Vector origin = Vector.Transform(corner, painter.Matrix), across = Vector.TransformNormal(Vector.UnitX, painter.Matrix), below = Vector.TransformNormal(-Vector.UnitY, painter.Matrix);
        Write(painter, text.Style, characters, origin, across, below);
    }

    /// <summary>
    /// Letters that grow or shrink are stretched until they come to rest, or look too coarse. On their way they have few
    /// sizes, or each motion would make pictures that nobody needs again.
    /// </summary>
    private void Settle(float unit)
    {
        var isAtRest = lastPixels == 0 || MathF.Abs(unit - lastPixels) <= 0.0005f * unit;
        if (!Same(unit, pixels) && (isAtRest || unit > pixels * 1.3f))
        {
            pixels = isAtRest ? unit : MathF.Pow(2, MathF.Ceiling(MathF.Log2(unit)));
            isComplete = false;
        }
        lastPixels = unit;
    }

    private static bool Same(float a, float b) => MathF.Abs(a - b) <= 0.002f * b;

    private bool HasGaps()
    {
        foreach (ref readonly var picture in CollectionsMarshal.AsSpan(pictures))
        {
            if (picture.Glyph.IsGone)
                return true;
        }
        return false;
    }

    private void Collect(GlyphAtlas from, TextBlock text)
    {
        atlas = from;
        isComplete = true;
        pictures.Clear();
        // Some may come in later frames.
        pictures.EnsureCapacity(text.Letters.Length * (text.Style.OutlineWidth > 0 ? 2 : 1));
        foreach (ref readonly var line in text.Lines)
        {
            var start = text.LeftTop(line) - new Vector2(text.Area.x, text.Area.Top);
            var baseline = line.Height / 2 + Middle * line.Height / text.Style.LineHeight - start.y;
            for (var i = line.First; i < line.End; i++)
            {
                if (text.Letters[i].IsVisible)
                    Add(text, text.Letters[i], i, start.x + (text.Letters[i].X - text.Letters[line.First].X) * text.Scale, baseline);
            }
            if (line.IsCut && text.Style.Overflow == TextOverflow.Dots)
                Add(text, text.Dots, line.End, start.x + line.Width - text.Dots.Advance * text.Scale, baseline);
        }
        pictures.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    private void Add(TextBlock text, in Letter letter, int index, float x, float baseline)
    {
        var size = letter.Size * text.Scale * pixels;
        if (text.Style.OutlineWidth > 0)
            Add(letter, index, x, baseline, size, text.Style.OutlineWidth * size);
        Add(letter, index, x, baseline, size, 0);
    }

    private void Add(in Letter letter, int index, float x, float baseline, float size, float pen)
    {
        if (atlas!.Get(letter.Font!, letter.Sign, size, pen) is not { } glyph)
        {
            isComplete = false;
            return;
        }
        if (glyph.Page is null)
            return;
        var stretch = size > glyph.Key.Size / 4f + 1 ? size / (glyph.Key.Size / 4f) : 1;
        var place = new Rect(
            (MathF.Round(x * pixels) + glyph.Left * stretch) / pixels, (MathF.Round(baseline * pixels) + glyph.Top * stretch) / pixels,
            glyph.Width * stretch / pixels, glyph.Height * stretch / pixels);
        pictures.Add(new(glyph, place, index, pen > 0, letter.Color));
    }

    private void Write(Painter painter, in TextStyle style, int characters, Vector origin, Vector across, Vector down)
    {
        var (ownColor, alpha) = (style.Color, style.Color.a);
        uint own = Tint(style.Color.WithAlpha(1)), edge = Tint(style.Outline);
        var all = CollectionsMarshal.AsSpan(pictures);
        for (int first = 0, next; first < all.Length; first = next)
        {
            var page = all[first].Glyph.Page!;
            var count = 0;
            for (next = first; next < all.Length && all[next].Glyph.Page == page; next++)
                count += all[next].Letter < characters ? 1 : 0;
            if (count == 0)
                continue;
            var to = painter.Quads(page, count);
            var unit = 1f / page.Width;
            foreach (ref readonly var one in all[first..next])
            {
                if (one.Letter >= characters)
                    continue;
                var glyph = one.Glyph;
                atlas!.Use(glyph);
                var color = one.IsOutline ? edge : one.Color is { } tagged ? Tint(TagColors.Of(tagged, ownColor)) : own;
                var corner = origin + across * one.Place.x + down * one.Place.y;
                Vector width = across * one.Place.width, height = down * one.Place.height;
                float left = glyph.X * unit, top = glyph.Y * unit, right = (glyph.X + glyph.Width) * unit, bottom = (glyph.Y + glyph.Height) * unit;
                to[0] = new(corner, new(left, top), color);
                to[1] = new(corner + width, new(right, top), color);
                to[2] = new(corner + width + height, new(right, bottom), color);
                to[3] = new(corner + height, new(left, bottom), color);
                to = to[4..];
            }
        }

        // A text that fades takes its tags and outlines with it.
        uint Tint(Color color) => painter.Tint(painter.Shade.Of(color.WithAlpha(color.a * alpha)));
    }

    /// <param name="Place">In units from the top left corner of the text's area, y down.</param>
    private readonly record struct Picture(Glyph Glyph, Rect Place, int Letter, bool IsOutline, Color? Color)
    {
        /// <summary>Outlines below all letters, then page by page: few draw calls, and no outline covers a neighbour.</summary>
        public long Order => (IsOutline ? 0 : 1L << 60) | (long)Glyph.PageNumber << 32 | (uint)Letter;
    }
}
