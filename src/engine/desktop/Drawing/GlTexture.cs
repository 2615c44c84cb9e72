namespace Engine.Desktop;

/// <summary>What the graphics card holds of a texture. If nobody frees it, that is done after the garbage collector has taken the texture.</summary>
internal sealed class GlTexture : IDisposable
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

    ~GlTexture() => Free();

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        GC.RemoveMemoryPressure(Size);
        GraphicsMemory.Count(-Size);
        Owner.Discard(this);
    }
}
