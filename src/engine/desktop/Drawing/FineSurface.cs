using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>A surface with several colours for each pixel, whose mean goes to the window: it smooths edges.</summary>
internal sealed class FineSurface(GL gl)
{
    private readonly uint framebuffer = gl.GenFramebuffer(), colors = gl.GenRenderbuffer();
    private (int Width, int Height, int Samples) size;

    public uint Framebuffer => framebuffer;

    public void Fit(int width, int height, int samples)
    {
        if (size == (width, height, samples))
            return;
        size = (width, height, samples);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, colors);
        var possible = Math.Min(samples, gl.GetInteger(GLEnum.MaxSamples));
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)possible, InternalFormat.Rgba8, (uint)width, (uint)height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, colors);
    }

    public void CopyTo(uint window)
    {
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, window);
        gl.BlitFramebuffer(0, 0, size.Width, size.Height, 0, 0, size.Width, size.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }
}
