/*
 * Rents through SmartBufferEx: the copying overloads all end in the last CreateSBEx, with a
 * headSize of 0 where no head is wanted, and disposing of the result returns the array.
 */
using System.Buffers;

namespace MLib;

/// <summary>New buffers from a pool: empty ones, copies, and copies behind room for a head.</summary>
public static class SmartBufferExtentions
{
    /// <summary>
    /// The state is just true, so the object is a SmartBufferEx&lt;bool&gt;; its bytes are whatever
    /// the rented array held.
    /// </summary>
    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, int size) => ap.CreateSBEx(size, true);

    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, byte[] data, int offset, int size) =>
        ap.CreateSBEx(data, offset, size, true);

    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, int headSize, byte[] data) =>
        ap.CreateSBEx(headSize, data, 0, data.Length, true);

    public static SmartBuffer CreateSB(this ArrayPool<byte> ap, int headSize, byte[] data, int offset, int size) =>
        ap.CreateSBEx(headSize, data, offset, size, true);

    public static SmartBufferEx<T> CreateSBEx<T>(this ArrayPool<byte> ap, int size, T state) => new(ap, size, state);

    public static SmartBufferEx<T> CreateSBEx<T>(this ArrayPool<byte> ap, byte[] data, T state) =>
        ap.CreateSBEx(0, data, 0, data.Length, state);

    public static SmartBufferEx<T> CreateSBEx<T>(this ArrayPool<byte> ap, byte[] data, int offset, int size, T state) =>
        ap.CreateSBEx(0, data, offset, size, state);

    /// <summary>
    /// Size counts the head too: headSize 4 and size 10 give Offset 0 and Size 14, with the data
    /// from index 4.
    /// </summary>
    public static SmartBufferEx<T> CreateSBEx<T>(
        this ArrayPool<byte> ap, int headSize, byte[] data, int offset, int size, T state) =>
        new SmartBufferEx<T>().CreateFromPoolAppendHeadCopyFromThisArray(ap, headSize, data, offset, size, state);
}
