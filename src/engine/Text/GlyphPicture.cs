/*
 * Turns a glyph key into a block of coverage bytes that the atlas copies into its page. Draw
 * measures the glyph's box, has the font library or a plain fill write the letter into a shared
 * buffer, and for a pen above 0 lets Widen build the outline from it in a second buffer. Size,
 * offset and Coverage describe the latest Draw only, so they must be read before the next one.
 */
using static StbTrueTypeSharp.StbTrueType;

namespace Engine;

/// <summary>Draws letters and their outlines as coverage, 0 to 255 a pixel. One is reused for all.</summary>
internal sealed unsafe class GlyphPicture
{
    /// <summary>Enough for all but headlines.</summary>
    private const int UsualSize = 96 * 96;

    /// <summary>The way of a pixel that knows none yet.</summary>
    private const short Far = 10_000;

    private byte[] letter = new byte[UsualSize];
    private byte[] wide = new byte[UsualSize];
    private (short X, short Y)[] nearest = new (short, short)[UsualSize];

    public int Width { get; private set; }
    public int Height { get; private set; }
    public int Left { get; private set; }
    public int Top { get; private set; }
    public ReadOnlySpan<byte> Coverage => IsOutline ? wide.AsSpan(0, Width * Height) : letter.AsSpan(0, Width * Height);
    private bool IsOutline { get; set; }

    public void Draw(in GlyphKey key)
    {
        var (x0, y0, x1, y1) = Box(key);
        (Width, Height) = (0, 0);
        // A space ends here with width and height 0; the other properties keep their former
        // values, so look at Width first.
        if (x1 <= x0 || y1 <= y0)
            return;
        // The pen is a full width in quarters, so an eighth is its half in pixels: pen 12 gives
        // radius 1.5 and margin 2, room for the soft rim too.
        var radius = key.Pen / 8f;
        var margin = key.Pen == 0 ? 0 : (int)MathF.Ceiling(radius + 0.5f);
        (Left, Top, Width, Height) = (x0 - margin, y0 - margin, x1 - x0 + 2 * margin, y1 - y0 + 2 * margin);

        var size = Width * Height;
        // All three buffers grow together, so one length speaks for all.
        if (letter.Length < size)
            (letter, wide, nearest) = (new byte[size], new byte[size], new (short, short)[size]);
        // What an earlier letter left in the margin would count as part of this one and grow an
        // outline.
        letter.AsSpan(0, size).Clear();
        var inside = letter.AsSpan(margin * Width + margin);
        if (key.Font.Info is { } info)
        {
            var scale = key.Font.EmScale * key.Size / 4;
            fixed (byte* to = inside)
                stbtt_MakeGlyphBitmap(info, to, x1 - x0, y1 - y0, Width, scale, scale, key.Glyph);
        }
        else
        {
            for (var y = 0; y < y1 - y0; y++)
                inside.Slice(y * Width, x1 - x0).Fill(255);
        }
        IsOutline = key.Pen != 0;
        if (IsOutline)
            Widen(radius);
    }

    /// <summary>In pixels from the pen's place on the baseline, y down.</summary>
    private static (int Left, int Top, int Right, int Bottom) Box(in GlyphKey key)
    {
        if (key.Font.Info is { } info)
        {
            int x0, y0, x1, y1;
            var scale = key.Font.EmScale * key.Size / 4;
            stbtt_GetGlyphBitmapBox(info, key.Glyph, scale, scale, &x0, &y0, &x1, &y1);
            return (x0, y0, x1, y1);
        }
        // Without a font file the box hangs on advance and size: 22 pixels and advance 0.5 give 2
        // to 8 across and -15 to 0 down.
        var size = key.Size / 4f;
        return ((int)(size * 0.1f), (int)(size * -0.7f), (int)(size * (key.Font.AdvanceOf(key.Glyph) - 0.1f)), 0);
    }

    /// <summary>
    /// Covers all that is closer than the radius to the letter. Each pixel learns the way to the nearest one that the
    /// letter touches, from its neighbours, in one sweep down and one up.
    /// </summary>
    private void Widen(float radius)
    {
        for (var i = 0; i < Width * Height; i++)
            nearest[i] = letter[i] > 0 ? default : (Far, Far);
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                Ask(x, y, -1, 0);
                Ask(x, y, 0, -1);
                Ask(x, y, -1, -1);
                Ask(x, y, 1, -1);
            }
            // The pass to the right can't bring ways from the right, so the row is walked back
            // before the next one builds on it.
            for (var x = Width - 1; x >= 0; x--)
                Ask(x, y, 1, 0);
        }
        for (var y = Height - 1; y >= 0; y--)
        {
            for (var x = Width - 1; x >= 0; x--)
            {
                Ask(x, y, 1, 0);
                Ask(x, y, 0, 1);
                Ask(x, y, 1, 1);
                Ask(x, y, -1, 1);
            }
            for (var x = 0; x < Width; x++)
                Ask(x, y, -1, 0);
        }
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var at = y * Width + x;
                var (dx, dy) = nearest[at];
                // Only a letter without any coverage leaves pixels like this, and their way would
                // lead out of the buffer.
                if (dx == Far)
                {
                    wide[at] = 0;
                    continue;
                }
                // A half covered pixel has the letter's edge in its middle.
                var edge = 0.5f - letter[at + dy * Width + dx] / 255f;
                // With radius 1.5, a pixel 2 away from a fully covered one has edge -0.5 and gets
                // 1.5 + 0.5 + 0.5 - 2 = 0.5, stored as 127.
                wide[at] = (byte)(Math.Clamp(radius + 0.5f - edge - MathF.Sqrt(dx * dx + dy * dy), 0, 1) * 255);
            }
        }
    }

    private void Ask(int x, int y, int dx, int dy)
    {
        // As uint, -1 becomes huge, so one comparison checks both ends.
        if ((uint)(x + dx) >= Width || (uint)(y + dy) >= Height)
            return;
        var (wayX, wayY) = nearest[(y + dy) * Width + x + dx];
        if (wayX == Far)
            return;
        // If the left neighbour's way is (-2, 0), this pixel's way through it is (-3, 0).
        var (newX, newY) = (wayX + dx, wayY + dy);
        ref var own = ref nearest[y * Width + x];
        if (newX * newX + newY * newY < own.X * own.X + own.Y * own.Y)
            own = ((short)newX, (short)newY);
    }
}
