using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The pixels of a picture on their way to the graphics device. Most are needed for a moment only and are large, so that the
/// garbage of a few screens would outweigh all else: their memory is given back at once.
/// </summary>
public sealed unsafe class PictureMemory : SafeHandle
{
    private static long used;

    private readonly int length;

    public PictureMemory(int length) : this((byte*)Marshal.AllocHGlobal(length), length) { }

    /// <summary>Takes over memory that was had from <see cref="Marshal.AllocHGlobal(int)"/>.</summary>
    internal PictureMemory(byte* pixels, int length) : base(0, true)
    {
        this.length = length;
        SetHandle((nint)pixels);
        Interlocked.Add(ref used, length);
    }

    /// <summary>The bytes of all that there is.</summary>
    public static long Used => Volatile.Read(ref used);

    public override bool IsInvalid => handle == 0;

    /// <summary>Four bytes a pixel, as in <see cref="Texture"/>. Not to be used after the memory was given back.</summary>
    public Span<byte> Pixels
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsClosed, this);
            return new((void*)handle, length);
        }
    }

    protected override bool ReleaseHandle()
    {
        Marshal.FreeHGlobal(handle);
        Interlocked.Add(ref used, -length);
        return true;
    }
}
