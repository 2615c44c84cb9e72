using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using StbImageWriteSharp;

namespace Engine.Desktop;

/// <summary>Makes of pictures what the graphics card takes. A pixel is red, green, blue and alpha, from the lowest byte up.</summary>
internal static class Pixels
{
    private const uint RedBlue = 0xFF00FF;

    /// <summary>Copies an area of a picture, its colours multiplied by their opacity.</summary>
    public static void Premultiply(ReadOnlySpan<byte> picture, int width, Texture.Region area, Span<uint> to)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture);
        for (var row = 0; row < area.Height; row++)
        {
            var from = pixels.Slice((area.Y + row) * width + area.X, area.Width);
            var into = to.Slice(row * area.Width, area.Width);
            for (var i = 0; i < from.Length; i++)
                into[i] = from[i] >= 0xFF000000 ? from[i] : Premultiply(from[i]);
        }
    }

    /// <summary>Each pixel is the mean of four. What has an odd length loses its last row or column.</summary>
    public static void Halve(ReadOnlySpan<uint> picture, int width, int height, Span<uint> to)
    {
        int across = Math.Max(1, width / 2), down = Math.Max(1, height / 2);
        int right = width > 1 ? 1 : 0, below = height > 1 ? width : 0;
        for (var y = 0; y < down; y++)
        {
            var into = to.Slice(y * across, across);
            var from = picture[(y * 2 * width)..];
            for (var x = 0; x < across; x++)
            {
                uint a = from[x * 2], b = from[x * 2 + right], c = from[x * 2 + below], d = from[x * 2 + below + right];
                into[x] = (((a & RedBlue) + (b & RedBlue) + (c & RedBlue) + (d & RedBlue) + 0x20002) >> 2 & RedBlue)
                    | ((a >> 8 & RedBlue) + (b >> 8 & RedBlue) + (c >> 8 & RedBlue) + (d >> 8 & RedBlue) + 0x20002) >> 2 << 8 & ~RedBlue;
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Premultiply(uint pixel)
    {
        // Two channels at once, each with room for its carry; (n + 128 + (n + 128 >> 8)) >> 8 is n / 255, rounded.
        var alpha = pixel >> 24;
        var outer = (pixel & RedBlue) * alpha + 0x800080;
        var green = (pixel >> 8 & 0xFF) * alpha + 0x80;
        return alpha << 24 | (outer + (outer >> 8 & RedBlue)) >> 8 & RedBlue | green + (green >> 8) & 0xFF00;
    }
}

public static class Png
{
    /// <summary>Four bytes a pixel, rows from the top down.</summary>
    public static void Save(string file, byte[] pixels, int width, int height)
    {
        if (Path.GetDirectoryName(file) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        using var stream = File.Create(file);
        new ImageWriter().WritePng(pixels, width, height, ColorComponents.RedGreenBlueAlpha, stream);
    }
}
