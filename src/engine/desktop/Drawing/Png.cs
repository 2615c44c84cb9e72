using StbImageWriteSharp;

namespace Engine.Desktop;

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
