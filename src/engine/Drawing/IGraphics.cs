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
