/*
 * Turns a recorded frame into OpenGL calls: vertices and indices go up once, then each pass binds
 * its surface, clears it and draws its share of the calls. Between calls only the state that
 * differs from the call before is sent. Textures reach the card when a pass or call first uses
 * them, and later only their changed areas follow. Textures that are given up wait in a queue,
 * which the next replay empties on the thread that owns the context. The vertex array, both
 * buffers and the shader program are bound once in the constructor, and the rest relies on their
 * staying bound.
 */
using System.Buffers;
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>Replays a painter's frame on OpenGL 3.3. It needs a current context and belongs to its thread.</summary>
public sealed unsafe class GlGraphics : IGraphics
{
    /// <summary>
    /// Applied after a camera, it negates the height in clip space: 0.5 becomes -0.5.
    /// </summary>
    private static readonly Matrix4x4 upsideDown = Matrix4x4.CreateScale(1, -1, 1);

    private readonly GL gl;
    /// <summary>
    /// Null if the driver doesn't offer the function; then a loss is never reported.
    /// </summary>
    private readonly delegate* unmanaged<uint> resetStatus;
    private readonly bool isSoftware;
    private readonly int largestTexture;
    private readonly GlProgram program;
    private readonly ConcurrentQueue<GlTexture> discarded = [];
    /// <summary>
    /// Bytes reserved in the two buffers. They only grow.
    /// </summary>
    private nuint vertexRoom, indexRoom;
    /// <summary>
    /// Two surfaces, because the first gathers the window's passes until the frame ends, while
    /// passes into textures may come in between and use the second.
    /// </summary>
    private FineSurface? fine, fineTarget;
    private Painter? last;
    private Texture? copy;
    private int callsSinceFlush;

    public GlGraphics(Func<string, nint> findFunction)
    {
        gl = GL.GetApi(findFunction);
        isSoftware = gl.GetStringS(StringName.Renderer).Contains("llvmpipe", StringComparison.Ordinal);
        largestTexture = gl.GetInteger(GetPName.MaxTextureSize);
        resetStatus = (delegate* unmanaged<uint>)findFunction("glGetGraphicsResetStatus");
        program = new GlProgram(gl);

        // The attribute pointers below remember the buffer that is bound now. Stream later
        // replaces that buffer's memory but not its name, so they stay valid.
        gl.BindVertexArray(gl.GenVertexArray());
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        var stride = (uint)sizeof(Vertex);
        // Locations, offsets and types must agree with Vertex and with the inputs of the vertex
        // shader: three floats take bytes 0 to 11, two more 12 to 19, and four colour bytes,
        // scaled to 0..1, follow at 20.
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, stride, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, stride, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, stride, (void*)20);
        for (uint i = 0; i < 3; i++)
            gl.EnableVertexAttribArray(i);
        gl.Enable(EnableCap.Blend);
        // Rows are packed without gaps. With the default of 4, a row of five one-byte pixels would
        // be read as eight bytes.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
    }

    /// <summary>The graphics card and driver, for the log.</summary>
    public string Description => $"{gl.GetStringS(StringName.Renderer)}, OpenGL {gl.GetStringS(StringName.Version)}";

    /// <summary>See <see cref="Screen.Samples"/>.</summary>
    internal int Samples { get; set; } = 1;

    /// <summary>The graphics card was reset and forgot everything: this object is of no use any more.</summary>
    internal bool IsLost => resetStatus is not null && resetStatus() != 0;

    /// <summary>Draws what nobody sees: a driver compiles its programs when they first draw, and the runtime does so with ours.</summary>
    internal void WarmUp()
    {
        // This goes past Draw, so that the frame is not remembered and ReadScreen still knows that
        // nothing was drawn.
        var frame = new Painter();
        frame.BeginPass(null, 1, 1, Color.Black);
        frame.Picture(new Texture(2, 2, new byte[16]), new(0, 0, 1, 1), new(0, 0, 1, 1), Color.White);
        Replay(frame, window: 0);
        gl.Finish();
    }

    public void Draw(Painter frame)
    {
        last = frame;
        Replay(frame, window: 0);
    }

    /// <summary>
    /// Draws the last frame once more, onto a surface of its own: what a window shows can't be read reliably, since others may cover it.
    /// </summary>
    public byte[] ReadScreen()
    {
        // A frame that draws only into textures has no window pass and counts as nothing drawn
        // too.
        if (last is null || LastWindowPass(last) is not { } pass)
            throw new InvalidOperationException("Nothing was drawn yet");
        if (copy?.Width != pass.Width || copy.Height != pass.Height)
            copy = new Texture(pass.Width, pass.Height, null);
        // The surface stands in for the window, so passes without a target are drawn into it
        // bottom up, unlike other textures. That is why the rows are turned over at the end.
        var surface = Prepare(copy);
        Replay(last, surface.Framebuffer);
        var pixels = new byte[pass.Width * pass.Height * 4];
        // Replay leaves another framebuffer bound if the last pass went into a texture or the
        // frame was smoothed.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, surface.Framebuffer);
        MakeOpaque();
        gl.ReadPixels<byte>(0, 0, (uint)pass.Width, (uint)pass.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        TurnOver(pixels, pass.Width * 4);
        return pixels;
    }

    public void Dispose() => gl.Dispose();

    /// <summary>Called by the garbage collector's thread, which can't speak to the graphics card.</summary>
    internal void Discard(GlTexture texture) => discarded.Enqueue(texture);

    private void Replay(Painter frame, uint window)
    {
        while (discarded.TryDequeue(out var texture))
            Delete(texture);
        Stream(BufferTargetARB.ArrayBuffer, frame.Vertices, ref vertexRoom);
        Stream(BufferTargetARB.ElementArrayBuffer, frame.Indices, ref indexRoom);

        var surface = window;
        // The last window pass gives the size for smoothing. Without one, or with a single sample,
        // the window passes go straight to their surface.
        var smoothed = Samples > 1 ? LastWindowPass(frame) : null;
        if (smoothed is { } size)
        {
            fine ??= new FineSurface(gl);
            fine.Fit(size.Width, size.Height, Samples);
            surface = fine.Framebuffer;
        }
        var passes = frame.Passes;
        for (var i = 0; i < passes.Length; i++)
        {
            // A pass owns the calls up to the first one of the next pass: with passes that start
            // at 0 and 5 and 12 calls in all, these are 0..5 and 5..12.
            var end = i + 1 < passes.Length ? passes[i + 1].FirstCall : frame.Calls.Length;
            Replay(frame, passes[i], frame.Calls[passes[i].FirstCall..end], surface);
        }
        // Copied once after all passes, so that several window passes can build on the same
        // surface.
        if (smoothed is { } shown)
            fine!.CopyTo(window, shown.Width, shown.Height);
    }

    private void Replay(Painter frame, in DrawPass pass, ReadOnlySpan<DrawCall> calls, uint window)
    {
        // Prepare comes before the framebuffer is bound, since uploading a new target binds the
        // target's own.
        var target = pass.Target is null ? window : Prepare(pass.Target).Framebuffer;
        var isSmoothed = pass.Target is not null && Samples > 1;
        if (isSmoothed)
        {
            fineTarget ??= new FineSurface(gl);
            fineTarget.Fit(pass.Width, pass.Height, Samples);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, isSmoothed ? fineTarget!.Framebuffer : target);
        gl.Viewport(0, 0, (uint)pass.Width, (uint)pass.Height);
        // Clearing obeys the scissor, and the pass before may have left one on.
        gl.Disable(EnableCap.ScissorTest);
        // Surfaces hold premultiplied colours, as the blending expects: red at half opacity clears
        // to (0.5, 0, 0, 0.5).
        gl.ClearColor(pass.Clear.r * pass.Clear.a, pass.Clear.g * pass.Clear.a, pass.Clear.b * pass.Clear.a, pass.Clear.a);
        gl.Clear(ClearBufferMask.ColorBufferBit);

        // Each pass starts without a known state, so its first call sends everything. The camera
        // and the clip depend on the pass's target, and preparing a target may have bound another
        // texture.
        DrawState? before = null;
        foreach (ref readonly var call in calls)
        {
            Set(frame, pass, call.State, before);
            before = call.State;
            // The offset counts bytes: first index 6 is byte 24.
            gl.DrawElements(PrimitiveType.Triangles, (uint)call.Indices, DrawElementsType.UnsignedInt, (void*)(call.FirstIndex * sizeof(uint)));
            // A software driver begins to paint when it is told to, on other threads, while we go on here: that halves the frame.
            if (isSoftware && ++callsSinceFlush % 40 == 0)
                gl.Flush();
        }
        if (isSmoothed)
            fineTarget!.CopyTo(target, pass.Width, pass.Height);
    }

    private void Set(Painter frame, in DrawPass pass, in DrawState state, in DrawState? before)
    {
        if (state.Texture != before?.Texture)
            gl.BindTexture(TextureTarget.Texture2D, Prepare(state.Texture).Id);
        if (state.Effect != before?.Effect)
            program.Effect = state.Effect;
        if (state.Camera != before?.Camera)
        {
            // OpenGL draws bottom up: turned over here, every texture has its first row on top.
            var camera = frame.Cameras[state.Camera];
            program.Camera = pass.Target is null ? camera : camera * upsideDown;
        }
        if (state.Blend != before?.Blend)
        {
            // Adding sums the colours and keeps the opacity that is there. Otherwise the source
            // covers what is below: (0.5, 0, 0, 0.5) over white gives (1, 0.5, 0.5).
            if (state.Blend == Blend.Add)
                gl.BlendFuncSeparate(BlendingFactor.One, BlendingFactor.One, BlendingFactor.Zero, BlendingFactor.One);
            else
                gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        }
        // A clip can itself be null, so before?.Clip couldn't tell a first call from one without a
        // clip.
        if (before is null || state.Clip != before.Value.Clip)
        {
            if (state.Clip is { } clip)
            {
                gl.Enable(EnableCap.ScissorTest);
                // Clips count from the top, the scissor from the bottom. In a window 600 high, a
                // clip at 100 with height 50 starts at 450. Textures are drawn turned over, so
                // there the number fits as it is.
                var bottom = pass.Target is null ? pass.Height - clip.Y - clip.Height : clip.Y;
                // A negative size would become a huge one as uint; as 0 it lets nothing through.
                gl.Scissor(clip.X, bottom, (uint)Math.Max(0, clip.Width), (uint)Math.Max(0, clip.Height));
            }
            else
            {
                gl.Disable(EnableCap.ScissorTest);
            }
        }
    }

    /// <summary>
    /// Hands over this frame's data in a new buffer, so that nobody waits for the card to finish with the old one. A software driver has
    /// finished; new memory would cost it more than the data.
    /// </summary>
    private void Stream<T>(BufferTargetARB target, ReadOnlySpan<T> data, ref nuint room) where T : unmanaged
    {
        var size = (nuint)(data.Length * sizeof(T));
        if (size > room || !isSoftware)
        {
            // Rounding up leaves room for growth: 5000 bytes reserve 8192.
            room = Math.Max(room, BitOperations.RoundUpToPowerOf2(size));
            gl.BufferData(target, room, null, BufferUsageARB.StreamDraw);
        }
        if (size > 0)
            gl.BufferSubData(target, 0, data);
    }

    /// <summary>The card's share of a texture, brought up to date.</summary>
    private GlTexture Prepare(Texture texture)
    {
        // A share made by another GlGraphics has an id that means nothing here, so the texture is
        // uploaded anew.
        if (texture.Device is not GlTexture held || held.Owner != this)
        {
            texture.Device = held = Upload(texture);
        }
        else if (texture.Changes.Count > 0)
        {
            gl.BindTexture(TextureTarget.Texture2D, held.Id);
            // Only the full size is updated below. The smaller copies would still show the old
            // picture, so they are no longer sampled.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
            for (var i = 0; i < texture.Changes.Count; i++)
                SendChange(texture, texture.Changes[i]);
        }
        texture.ChangesTaken();
        return held;
    }

    private GlTexture Upload(Texture texture)
    {
        if (Math.Max(texture.Width, texture.Height) > largestTexture)
            EngineConsole.Error($"{texture} has {texture.Width} x {texture.Height} pixels; this graphics card takes {largestTexture} at most");
        var id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, id);
        var edge = (int)(texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, edge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, edge);

        uint framebuffer = 0;
        // Every branch sets the filter for shrinking, since OpenGL's default wants smaller copies
        // and a texture without them would count as incomplete.
        if (texture.IsTarget)
        {
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
            // Reserves memory without content; a pass clears it before it draws.
            SendLevel(0, texture.Width, texture.Height, []);
            framebuffer = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, id, 0);
        }
        else if (texture.IsWhite)
        {
            SendOpacity(texture);
        }
        else
        {
            SendPicture(texture);
        }
        // One byte a pixel for white, four for others: 256 x 256 counts as 65536 or 262144. The
        // smaller copies are left out.
        return new GlTexture(this, id, framebuffer, texture.Width * texture.Height * (texture.IsWhite ? 1L : 4L));
    }

    /// <summary>
    /// Smaller and smaller copies go with a picture: they let it shrink without flicker. One that is written to does
    /// without, since they would have to be made anew each time.
    /// </summary>
    private void SendPicture(Texture texture)
    {
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(texture.IsWritten ? GLEnum.Linear : GLEnum.LinearMipmapLinear));
        // A negative bias chooses larger copies than usual, which keeps shrunk pictures sharper.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, -0.5f);

        int width = texture.Width, height = texture.Height;
        // Premultiplying and halving both write into the bytes taken here, so after this they no
        // longer hold the picture.
        using var picture = texture.Take();
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.Bytes);
        if (!texture.IsOpaque)
            Pixels.Premultiply(picture.Bytes, width, new(0, 0, width, height), pixels);
        SendLevel(0, width, height, pixels);
        // The chain must go down to 1 x 1 to be complete: 5 x 3 is followed by 2 x 1 and 1 x 1.
        for (var level = 1; !texture.IsWritten && (width > 1 || height > 1); level++)
        {
            // Reading is always ahead of writing.
            Pixels.Halve(pixels, width, height, pixels);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            SendLevel(level, width, height, pixels);
        }
    }

    private void SendOpacity(Texture texture)
    {
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        // White that is multiplied by its opacity has the same byte in all channels.
        foreach (var channel in (TextureParameterName[])[TextureParameterName.TextureSwizzleG, TextureParameterName.TextureSwizzleB, TextureParameterName.TextureSwizzleA])
            gl.TexParameter(TextureTarget.Texture2D, channel, (int)GLEnum.Red);
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.R8, (uint)texture.Width, (uint)texture.Height, 0, PixelFormat.Red, PixelType.UnsignedByte, texture.Pixels);
    }

    private void SendLevel(int level, int width, int height, ReadOnlySpan<uint> pixels) =>
        gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);

    /// <summary>
    /// The caller has bound the texture.
    /// </summary>
    private void SendChange(Texture texture, Texture.Region area)
    {
        if (texture.IsWhite)
        {
            // The area is read in place, so OpenGL must know the full row to skip the rest of it.
            // In a texture 100 wide, an area at (10, 2) starts at byte 210. The length goes back
            // to 0 because other uploads are packed tightly.
            gl.PixelStore(PixelStoreParameter.UnpackRowLength, texture.Width);
            gl.TexSubImage2D<byte>(TextureTarget.Texture2D, 0, area.X, area.Y, (uint)area.Width, (uint)area.Height, PixelFormat.Red, PixelType.UnsignedByte,
                texture.Pixels.AsSpan(area.Y * texture.Width + area.X));
            gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
            return;
        }
        // The rented array may be longer than asked for; only the area's pixels, packed row after
        // row, are sent.
        var pixels = ArrayPool<uint>.Shared.Rent(area.Width * area.Height);
        Pixels.Premultiply(texture.Pixels, texture.Width, area, pixels);
        gl.TexSubImage2D<uint>(TextureTarget.Texture2D, 0, area.X, area.Y, (uint)area.Width, (uint)area.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        ArrayPool<uint>.Shared.Return(pixels);
    }

    private void Delete(GlTexture texture)
    {
        gl.DeleteTexture(texture.Id);
        if (texture.Framebuffer != 0)
            gl.DeleteFramebuffer(texture.Framebuffer);
        SystemMemory.Freed(texture.Size);
    }

    /// <summary>No window lets through what is behind it, however little was drawn.</summary>
    private void MakeOpaque()
    {
        // Works on the bound framebuffer. Clearing obeys scissor and mask: without the scissor it
        // reaches every pixel, and the mask spares the colours. The mask must be restored, or
        // later drawing would change opacity alone.
        gl.Disable(EnableCap.ScissorTest);
        gl.ColorMask(false, false, false, true);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.ColorMask(true, true, true, true);
    }

    private static DrawPass? LastWindowPass(Painter frame)
    {
        for (var i = frame.Passes.Length - 1; i >= 0; i--)
        {
            if (frame.Passes[i].Target is null)
                return frame.Passes[i];
        }
        return null;
    }

    private static void TurnOver(Span<byte> pixels, int row)
    {
        // Swaps rows from both ends towards the middle. With three rows, the first and last change
        // places and the middle one stays.
        Span<byte> kept = new byte[row];
        for (int top = 0, bottom = pixels.Length - row; top < bottom; top += row, bottom -= row)
        {
            pixels.Slice(top, row).CopyTo(kept);
            pixels.Slice(bottom, row).CopyTo(pixels[top..]);
            kept.CopyTo(pixels[bottom..]);
        }
    }
}
