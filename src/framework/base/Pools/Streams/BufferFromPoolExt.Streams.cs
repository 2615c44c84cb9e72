namespace MLib;

public static partial class BufferFromPoolExt
{
    /// <summary>The bytes before the stream's position in place, until it grows or gives its array away.</summary>
    public static ReadOnlySpan<byte> ToSpan(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Position);

    /// <inheritdoc cref="ToSpan(KXPooledMemStream)"/>
    public static ReadOnlyMemory<byte> ToMemory(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Position);
}
