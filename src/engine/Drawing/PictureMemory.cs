namespace Engine;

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
