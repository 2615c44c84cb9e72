namespace Engine;

/// <summary>What a graphics library has to do: replay a painter's frame. Textures are uploaded when they first appear in one.</summary>
/// <remarks>
/// Stretched textures have to be filtered with premultiplied colours: what colour a fully transparent pixel has must not
/// show at the edges of a picture.
/// </remarks>
public interface IGraphics : IDisposable
{
    void Draw(Painter frame);

    /// <summary>Gives back the device's share of a texture that nobody needs any more.</summary>
    void Forget(Texture texture);

    /// <summary>The last frame, rows from the top down, four bytes a pixel.</summary>
    byte[] ReadScreen();
}
