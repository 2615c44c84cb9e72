using System.Collections.Concurrent;
using StbImageSharp;

namespace Engine;

/// <summary>
/// A picture as the graphics card sees it: rows from the top down, four bytes a pixel, red first, not premultiplied.
/// </summary>
public sealed class Texture : Asset
{
    /// <summary>More pixels than an effect of a fight has: from there on it matters that a picture waits.</summary>
    private const int Large = 1 << 18;

    /// <summary>8K. A small file may claim to be a picture that fills the memory.</summary>
    private const long MostPixels = 7680 * 4320;

    /// <summary>The bytes from which on further large pictures are read when they are drawn. What a scene shows at once comes first.</summary>
    private const long MostWaiting = 32 << 20;

    /// <summary>While it is read, a picture takes twice its size: only two large ones do so at a time.</summary>
    private static readonly SemaphoreSlim reading = new(2);

    private static readonly ConcurrentQueue<WeakReference<Texture>> unseen = [];

    private readonly List<Region> changes = [];
    private AssetFile? file;
    private byte[]? pixels;
    private PictureMemory? decoded;
    private bool isResting;

    /// <summary>With pixels a picture, without them a surface that is drawn on.</summary>
    public Texture(int width, int height, byte[]? pixels)
    {
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}", nameof(pixels));
        (Width, Height, this.pixels) = (width, height, pixels);
        IsTarget = pixels is null;
    }

    private Texture(int width, int height) => (Width, Height, pixels, IsWhite) = (width, height, new byte[width * height], true);

    private Texture(int width, int height, PictureMemory? decoded) => (Width, Height, this.decoded) = (width, height, decoded);

    public int Width { get; }
    public int Height { get; }

    /// <summary>The picture to look at or to write to, see <see cref="Changed"/>; null for a surface that is drawn on.</summary>
    public byte[]? Pixels
    {
        get
        {
            if (pixels is null && !IsTarget)
            {
                using var picture = TakeDecoded();
                pixels = picture.Bytes.ToArray();
            }
            return pixels;
        }
    }

    /// <summary>Its pixels wait to be drawn for the first time.</summary>
    internal bool IsReadAhead => decoded is not null;

    public bool IsTarget { get; }

    /// <inheritdoc cref="White"/>
    public bool IsWhite { get; }

    public bool Repeats { get; init; }

    /// <summary>Whether the file has no transparent pixels.</summary>
    public bool IsOpaque { get; private set; }

    /// <summary>What the graphics device keeps for this texture.</summary>
    public object? Device { get; set; }

    /// <summary>Somebody writes to it, and may do so again.</summary>
    public bool IsWritten { get; private set; }

    /// <summary>Areas of <see cref="Pixels"/> that were written since the device last took them. It begins with the whole picture.</summary>
    public IReadOnlyList<Region> Changes => changes;

    /// <summary>White everywhere, and clear until somebody writes: a pixel is one byte, its opacity.</summary>
    public static Texture White(int width, int height) => new(width, height);

    /// <summary>The picture in a PNG or JPEG file. Any thread may do this.</summary>
    public static Texture Decode(ReadOnlySpan<byte> file)
    {
        var picture = Decode(file, out var width, out var height, out var isOpaque);
        return new(width, height, picture) { IsOpaque = isOpaque };
    }

    internal static Texture Of(AssetFile file)
    {
        using var memory = file.Read();
        var bytes = memory.Bytes;
        var info = InfoOf(bytes);
        var texture = info.Width * info.Height > Large ? ReadLarge(bytes, info) : Decode(bytes);
        texture.file = file;
        if (texture.Width * texture.Height > Large)
            unseen.Enqueue(new(texture));
        return texture;
    }

    /// <summary>The large pictures that were read since the last <see cref="ForgetUnseen"/>, whether or not they have been drawn.</summary>
    internal static int Unseen => unseen.Count;

    /// <summary>Gives up the pixels of the first so many that nobody has drawn yet. They are read again if somebody does.</summary>
    internal static void ForgetUnseen(int count)
    {
        for (; count > 0 && unseen.TryDequeue(out var reference); count--)
        {
            if (reference.TryGetTarget(out var texture))
                Interlocked.Exchange(ref texture.decoded, null)?.Dispose();
        }
    }

    public void Changed(int x, int y, int width, int height)
    {
        if (Device is not null)
            changes.Add(new(x, y, width, height));
        (file, IsOpaque, IsWritten) = (null, false, true);
    }

    /// <summary>
    /// The whole picture for the device, which may work in it and gives it back to the system. One that can be read again
    /// needs no memory here any more.
    /// </summary>
    public PictureMemory Take()
    {
        if (file is not null && pixels is null)
            return TakeDecoded();
        var picture = new PictureMemory(Pixels!.Length);
        Pixels.CopyTo(picture.Bytes);
        if (file is not null)
            pixels = null;
        return picture;
    }

    public void ChangesTaken() => changes.Clear();

    /// <summary>
    /// Nobody will see it for a while: what the graphics device holds of a large picture is given up. It is read again for who draws it,
    /// or with <see cref="ReadAhead"/>.
    /// </summary>
    public void Rest()
    {
        if (file is null || Width * Height <= Large || Device is not IDisposable held)
            return;
        held.Dispose();
        (Device, isResting) = (null, true);
    }

    /// <summary>It will be seen again soon: another thread reads what was given up.</summary>
    public Task ReadAhead()
    {
        if (!isResting)
            return Task.CompletedTask;
        isResting = false;
        return Task.Run(() =>
        {
            Interlocked.Exchange(ref decoded, ReadAgain())?.Dispose();
            // It may come too late.
            unseen.Enqueue(new(this));
        });
    }

    private PictureMemory TakeDecoded() => Interlocked.Exchange(ref decoded, null) ?? ReadAgain();

    private PictureMemory ReadAgain()
    {
        PictureMemory picture;
        try
        {
            using var memory = file!.Read();
            picture = Decode(memory.Bytes, out var width, out var height, out _);
            if ((width, height) == (Width, Height))
                return picture;
            picture.Dispose();
            EngineConsole.Error($"{this} can't be read again: it has {width} x {height} pixels now");
        }
        catch (Exception e)
        {
            EngineConsole.Write(LineKind.Exception, $"{file?.Key} can't be read again: {e.Message}", e.StackTrace);
        }
        picture = new(Width * Height * 4);
        picture.Bytes.Clear();
        return picture;
    }

    /// <summary>What a picture says of itself, before it takes any memory.</summary>
    private static unsafe ImageInfo InfoOf(ReadOnlySpan<byte> file)
    {
        // The reader knows more kinds of files than anybody needs, and trusts some of them too much.
        if (!file.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P', (byte)'N', (byte)'G']) && !file.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]) && !file.StartsWith("BM"u8))
            throw Unreadable("it begins like neither");
        ImageInfo? info;
        fixed (byte* start = file)
            info = ImageInfo.FromStream(new PictureStream(start, file.Length));
        if (info is not { } known)
            throw Unreadable("its head is damaged, or it is too large");
        // A bitmap whose rows go from the top down has a height below 0.
        var height = Math.Abs((long)known.Height);
        if (known.Width * height is <= 0 or > MostPixels)
            throw Unreadable($"it can't have {known.Width} x {height} pixels");
        known.Height = (int)height;
        return known;
    }

    private static InvalidDataException Unreadable(string why, Exception? cause = null) => new($"This is no readable PNG or JPEG picture: {why}", cause);

    private static Texture ReadLarge(ReadOnlySpan<byte> file, ImageInfo info)
    {
        reading.Wait();
        try
        {
            return PictureMemory.Used > MostWaiting
                ? new(info.Width, info.Height, decoded: null) { IsOpaque = IsOpaqueWith(info.ColorComponents) }
                : Decode(file);
        }
        finally
        {
            reading.Release();
        }
    }

    private static unsafe PictureMemory Decode(ReadOnlySpan<byte> file, out int width, out int height, out bool isOpaque)
    {
        try
        {
            _ = InfoOf(file);
            fixed (byte* start = file)
            {
                int across, down, channels;
                var context = new StbImage.stbi__context(new PictureStream(start, file.Length));
                var pixels = StbImage.stbi__load_and_postprocess_8bit(context, &across, &down, &channels, (int)ColorComponents.RedGreenBlueAlpha);
                if (pixels is null)
                    throw Unreadable(StbImage.stbi__g_failure_reason);
                (width, height, isOpaque) = (across, down, IsOpaqueWith((ColorComponents)channels));
                return new(pixels, across * down * 4);
            }
        }
        catch (Exception e) when (e is not (OutOfMemoryException or InvalidDataException))
        {
            throw Unreadable(e.Message, e);
        }
    }

    private static bool IsOpaqueWith(ColorComponents channels) => channels is ColorComponents.Grey or ColorComponents.RedGreenBlue;

    public readonly record struct Region(int X, int Y, int Width, int Height);
}

/// <summary>The pixels of a picture on their way to the graphics device: four bytes a pixel, as in <see cref="Texture"/>.</summary>
public sealed unsafe class PictureMemory : UnmanagedMemory
{
    private static long used;

    public PictureMemory(int length) : base(length) => Interlocked.Add(ref used, length);

    internal PictureMemory(byte* pixels, int length) : base(pixels, length) => Interlocked.Add(ref used, length);

    /// <summary>The bytes of all that there is.</summary>
    public static long Used => Volatile.Read(ref used);

    protected override bool ReleaseHandle()
    {
        Interlocked.Add(ref used, -Length);
        return base.ReleaseHandle();
    }
}

/// <summary>
/// The reader of pictures skips what the file tells it to, and knows the end of a file only by standing exactly there. So nobody gets
/// past the end, or back to where he was.
/// </summary>
internal sealed unsafe class PictureStream(byte* start, long length) : UnmanagedMemoryStream(start, length)
{
    public override long Seek(long offset, SeekOrigin origin) =>
        base.Seek(origin != SeekOrigin.Current ? offset : offset < 0 ? Length - Position : Math.Min(offset, Length - Position), origin);
}
