namespace MLib;

/// <summary>Reads a pooled buffer and returns it in the end.</summary>
public sealed class InputStreamByBufferFromPool : KXInputStream
{
    private BufferFromPool left;

    /// <summary>Takes the buffer over.</summary>
    public InputStreamByBufferFromPool(ref BufferFromPool buffer) =>
        left = BufferFromPool.ChangeOwner(ref buffer, nameof(InputStreamByBufferFromPool));

    protected override int ReadInner(Span<byte> buffer) => left.TakeFront(buffer);
    protected override void DisposeInner() => left.Return();
}
