namespace Engine;

/// <summary>What a graphics library has to do: replay a painter's frame. Textures are uploaded when they first appear in one, and given up when nobody refers to them any more.</summary>
/// <remarks>
/// Stretched textures have to be filtered with premultiplied colours: what colour a fully transparent pixel has must not
/// show at the edges of a picture.
/// </remarks>
public interface IGraphics : IDisposable
{
    void Draw(Painter frame);

    /// <summary>The last frame, rows from the top down, four bytes a pixel.</summary>
    byte[] ReadScreen();
}

/// <summary>What is drawn onto one surface; without a target, onto the window.</summary>
public readonly record struct DrawPass(Texture? Target, int Width, int Height, Color Clear, int FirstCall);

public readonly record struct DrawCall(DrawState State, int FirstIndex, int Indices);

/// <summary>Everything that forces a new draw call when it changes.</summary>
public readonly record struct DrawState(Texture Texture, Effect Effect, Blend Blend, Texture.Region? Clip, int Camera);

/// <summary>How a texture's colour and the vertex's become a pixel.</summary>
public enum Effect
{
    /// <summary>Texture times vertex colour.</summary>
    Multiply,
    /// <summary>The vertex colour in the shape of the texture: whitened figures, silhouettes.</summary>
    Silhouette,
    /// <summary>Texture times vertex colour, without its colours.</summary>
    Gray,
}

public enum Blend
{
    Alpha,
    /// <summary>Adds light: glow, sparks, blades.</summary>
    Add,
}

public struct Vertex(Vector3 position, Vector2 uv, uint color)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    /// <summary>See <see cref="Color.Packed"/>.</summary>
    public uint Color = color;
}

/// <summary>The bytes that textures take on the graphics card.</summary>
public static class GraphicsMemory
{
    private static long used;

    public static long Used => Volatile.Read(ref used);

    /// <summary>For those who hold textures there.</summary>
    public static void Count(long change) => Interlocked.Add(ref used, change);
}
