using System.Text;

namespace MLib;

/// <summary>Copies and reads streams through rented arrays.</summary>
public static class StreamDumpExtByAP
{
    private const int Chunk = 32_768;

    /// <inheritdoc cref="MinExt.DumpTo"/>
    public static long DumpToByAP(this Stream source, Stream destination, int maxlen = int.MaxValue)
    {
        const string owner = "DumpToByAP";
        var buffer = KXByteBufferPool.Rent(owner, Chunk);
        try { return source.DumpTo(destination, buffer, maxlen); }
        finally { KXByteBufferPool.Return(owner, buffer, clear: true); }
    }

    public static string Load2String(this Stream stream, Encoding enc)
    {
        using var text = new KXPooledMemStream("Load2String");
        stream.DumpToByAP(text);
        return text.ToStringG(enc);
    }

    /// <summary>Reads a UTF-8 text behind its length in bytes.</summary>
    public static string ReadStringG(this BinaryReader reader)
    {
        const string damaged = "数据损坏，读取字符串长度长度不足";
        var size = reader.ReadInt32();
        if (size == 0)
            return "";
        Mini.ThrowIfFalse(size > 0, damaged);
        using var text = reader.BaseStream.ReadUpTo("ReadStringG", size);
        Mini.ThrowIfFalse(text.Size == size, damaged);
        return Encoding.UTF8.GetString(text.ToSpan());
    }

    /// <summary>
    /// Reads so many bytes, or fewer when the stream ends before. The size may come from damaged data: room is made only
    /// for what arrives.
    /// </summary>
    public static BufferFromPool ReadUpTo(this Stream stream, string owner, int size)
    {
        var read = BufferFromPool.Rent(owner, Math.Min(size, Chunk));
        try
        {
            while (read.Size < size)
            {
                read.Ensure((int)Math.Min(size, read.Size * 2L));
                var count = stream.Read(read.Data!, read.Size, Math.Min(read.FreeSpace, size - read.Size));
                if (count == 0)
                    break;
                read.Size += count;
            }
            return read;
        }
        catch
        {
            read.Return();
            throw;
        }
    }
}
