using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// Memory that the garbage collector knows nothing of. Whole files are large: those that are needed for a moment only would
/// make it work more, and so would those that stay.
/// </summary>
public unsafe class UnmanagedMemory : SafeHandle
{
    public UnmanagedMemory(int length) : this((byte*)Marshal.AllocHGlobal(length), length) { }

    /// <summary>Takes over memory that was had from <see cref="Marshal.AllocHGlobal(int)"/>.</summary>
    protected UnmanagedMemory(byte* start, int length) : base(0, true)
    {
        Length = length;
        SetHandle((nint)start);
    }

    public int Length { get; }

    public override bool IsInvalid => handle == 0;

    /// <summary>Not to be used after the memory was given back.</summary>
    public Span<byte> Bytes
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsClosed, this);
            return new((void*)handle, Length);
        }
    }

    /// <summary>A part of a file.</summary>
    /// <exception cref="EndOfStreamException">The file is shorter.</exception>
    public static UnmanagedMemory Read(SafeFileHandle file, long offset, int length)
    {
        var memory = new UnmanagedMemory(length);
        Fill(memory.Bytes, file, offset);
        return memory;
    }

    /// <summary>A whole file.</summary>
    public static UnmanagedMemory Read(string path)
    {
        using var file = File.OpenHandle(path);
        return Read(file, 0, checked((int)RandomAccess.GetLength(file)));
    }

    /// <summary>A copy.</summary>
    public static UnmanagedMemory Of(ReadOnlySpan<byte> bytes)
    {
        var memory = new UnmanagedMemory(bytes.Length);
        bytes.CopyTo(memory.Bytes);
        return memory;
    }

    /// <summary>The next bytes of a file, as many as there is room for.</summary>
    /// <inheritdoc cref="Read(SafeFileHandle, long, int)"/>
    internal static void Fill(Span<byte> room, SafeFileHandle file, long offset)
    {
        while (room.Length > 0)
        {
            var read = RandomAccess.Read(file, room, offset);
            if (read == 0)
                throw new EndOfStreamException("its end is missing");
            room = room[read..];
            offset += read;
        }
    }

    protected override bool ReleaseHandle()
    {
        Marshal.FreeHGlobal(handle);
        return true;
    }
}
