namespace Engine.Desktop;

/// <summary>What the graphics card holds of a texture. It is freed after the garbage collector has taken the texture.</summary>
internal sealed class GlTexture
{
    public GlTexture(GlGraphics owner, uint id, uint framebuffer, long size)
    {
        (Owner, Id, Framebuffer, Size) = (owner, id, framebuffer, size);
        // The collector sees only a small object here.
        GC.AddMemoryPressure(size);
        GraphicsMemory.Count(size);
    }

    public GlGraphics Owner { get; }
    public uint Id { get; }

    /// <summary>In bytes.</summary>
    public long Size { get; }

    /// <summary>Draws into the texture; 0 for pictures.</summary>
    public uint Framebuffer { get; }

    ~GlTexture()
    {
        GC.RemoveMemoryPressure(Size);
        GraphicsMemory.Count(-Size);
        Owner.Discard(this);
    }
}
