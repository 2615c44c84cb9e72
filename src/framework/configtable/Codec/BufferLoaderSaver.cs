namespace KXFrameWork.ConfigTable;

/// <summary>The bytes of one type's rows: in memory, or a part of the file.</summary>
internal sealed class BufferLoaderSaver(FileStreamHolder? file, long start, int size, byte[]? buffer)
{
    private const string Owner = "BeanHolder";

    public int BufferSize => size;

    /// <summary>Lets somebody use a part of them.</summary>
    public void Use(int offset, int count, Action<ArraySegment<byte>> use)
    {
        if (buffer is not null)
        {
            use(new(buffer, offset, count));
            return;
        }
        var rented = KXByteBufferPool.Rent(Owner, count);
        try
        {
            file!.Read(start + offset, rented.AsSpan(0, count));
            use(new(rented, 0, count));
        }
        finally
        {
            KXByteBufferPool.Return(Owner, rented, clear: false);
        }
    }
}
