using System.Runtime.InteropServices;

namespace Engine.Desktop;

internal static class Premultiply
{
    /// <summary>Copies a region of a picture row by row, its colours multiplied by their opacity.</summary>
    public static void Copy(ReadOnlySpan<byte> pixels, int pictureWidth, Texture.Region region, Span<byte> to)
    {
        for (var row = 0; row < region.Height; row++)
        {
            var from = pixels.Slice(((region.Y + row) * pictureWidth + region.X) * 4, region.Width * 4);
            Row(MemoryMarshal.Cast<byte, uint>(from), MemoryMarshal.Cast<byte, uint>(to.Slice(row * region.Width * 4, region.Width * 4)));
        }
    }

    private static void Row(ReadOnlySpan<uint> from, Span<uint> to)
    {
        for (var i = 0; i < from.Length; i++)
        {
            var pixel = from[i];
            var alpha = pixel >> 24;
            if (alpha != 255)
            {
                // Red and blue are multiplied together, with room for the carry between them; n * 257 + 257 >> 16 divides by 255.
                var redBlue = (pixel & 0xFF00FF) * alpha + 0x800080;
                redBlue = (redBlue + (redBlue >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
                var green = (pixel >> 8 & 0xFF) * alpha + 0x80;
                green = (green + (green >> 8)) & 0xFF00;
                pixel = alpha << 24 | redBlue | green;
            }
            to[i] = pixel;
        }
    }
}
