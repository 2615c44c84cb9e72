namespace MLib;

public static partial class KXPooledListExt
{
    /// <summary>All bytes of the stream in place, until it grows or gives its array away.</summary>
    public static ReadOnlySpan<byte> AsSpan(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Length);

    /// <inheritdoc cref="AsSpan(KXPooledMemStream)"/>
    public static ReadOnlyMemory<byte> AsMemory(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Length);
}
