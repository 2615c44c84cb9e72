using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>A surface with several colours for each pixel, whose mean goes to the window or a texture: it smooths edges.</summary>
internal sealed class FineSurface(GL gl)
{
    private readonly uint framebuffer = gl.GenFramebuffer(), colors = gl.GenRenderbuffer();
    private (int Width, int Height, int Samples) size;

    public uint Framebuffer => framebuffer;

    /// <summary>Makes it large enough. Cameras with textures of several sizes take turns on it.</summary>
    public void Fit(int width, int height, int samples)
    {
        if (size.Width >= width && size.Height >= height && size.Samples == samples)
            return;
        (width, height) = (Math.Max(width, size.Width), Math.Max(height, size.Height));
        size = (width, height, samples);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, colors);
        var possible = Math.Min(samples, gl.GetInteger(GLEnum.MaxSamples));
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)possible, InternalFormat.Rgba8, (uint)width, (uint)height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, colors);
    }

    public void CopyTo(uint target, int width, int height)
    {
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }
}
