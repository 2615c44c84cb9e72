using StbImageSharp;

namespace Engine;

/// <summary>
/// A picture as the graphics card sees it: rows from the top down, four bytes a pixel, red first, not premultiplied.
/// </summary>
public sealed class Texture : Asset
{
    private readonly List<Region> changes = [];
    private AssetFile? file;
    private byte[]? pixels;

    /// <summary>With pixels a picture, without them a surface that is drawn on.</summary>
    public Texture(int width, int height, byte[]? pixels)
    {
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}", nameof(pixels));
        (Width, Height, this.pixels) = (width, height, pixels);
        IsTarget = pixels is null;
    }

    /// <summary>The picture in a PNG or JPEG file. Any thread may do this.</summary>
    public static Texture Decode(byte[] file)
    {
        try
        {
            var image = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
            return new(image.Width, image.Height, image.Data) { IsOpaque = image.SourceComp is ColorComponents.Grey or ColorComponents.RedGreenBlue };
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            throw new InvalidDataException($"This is no readable PNG or JPEG picture: {e.Message}", e);
        }
    }

    internal static Texture Of(AssetFile file)
    {
        var texture = Decode(file.Bytes);
        texture.file = file;
        return texture;
    }

    public int Width { get; }
    public int Height { get; }
    public byte[]? Pixels => pixels ??= file is null ? null : ReadAgain(file);
    public bool IsTarget { get; }
    public bool Repeats { get; init; }

    /// <summary>Its file has no transparent pixels.</summary>
    public bool IsOpaque { get; private set; }

    /// <summary>What the graphics device keeps for this texture.</summary>
    public object? Device { get; set; }

    /// <summary>Areas of <see cref="Pixels"/> that were written since the device last took them.</summary>
    public IReadOnlyList<Region> Changes => changes;

    public void Changed(int x, int y, int width, int height)
    {
        changes.Add(new(x, y, width, height));
        (file, IsOpaque) = (null, false);
    }

    /// <summary>The device has the whole picture. One that can be read again needs no memory here any more.</summary>
    public void Taken()
    {
        if (file is not null)
            pixels = null;
    }

    public void ChangesTaken() => changes.Clear();

    private byte[] ReadAgain(AssetFile from)
    {
        try
        {
            return Decode(from.Bytes).pixels!;
        }
        catch (Exception e)
        {
            EngineConsole.Error($"{this} can't be read again: {e.Message}");
            return new byte[Width * Height * 4];
        }
    }

    public readonly record struct Region(int X, int Y, int Width, int Height);
}
