namespace Engine;

/// <summary>What a graphics library has to do: replay a painter's frame. Textures are uploaded when they first appear in one.</summary>
public interface IGraphics : IDisposable
{
    void Draw(Painter frame);

    /// <summary>Gives back the device's share of a texture that nobody needs any more.</summary>
    void Forget(Texture texture);

    /// <summary>The last frame, rows from the top down, four bytes a pixel.</summary>
    byte[] ReadScreen();
}
