namespace Engine.Desktop;

/// <summary>What the graphics card holds of a texture. When its texture is collected, the card's share follows.</summary>
internal sealed class GlTexture(GlGraphics owner, uint id, uint framebuffer)
{
    public GlGraphics Owner => owner;
    public uint Id => id;

    /// <summary>Draws into the texture; 0 for pictures.</summary>
    public uint Framebuffer => framebuffer;

    ~GlTexture() => owner.Discard(this);
}
