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

    /// <summary>
    /// Reads a UTF-8 text behind its length in bytes. The length may be damaged, so room is made only for what arrives.
    /// </summary>
    public static string ReadStringG(this BinaryReader reader)
    {
        const string damaged = "数据损坏，读取字符串长度长度不足";
        var size = reader.ReadInt32();
        if (size == 0)
            return "";
        Mini.ThrowIfFalse(size > 0, damaged);
        var text = BufferFromPool.Rent("ReadStringG", Math.Min(size, Chunk));
        try
        {
            while (text.Size < size)
            {
                text.Ensure((int)Math.Min(size, text.Size * 2L));
                var count = reader.Read(text.Data!, text.Size, Math.Min(text.FreeSpace, size - text.Size));
                Mini.ThrowIfFalse(count > 0, damaged);
                text.Size += count;
            }
            return Encoding.UTF8.GetString(text.ToSpan());
        }
        finally
        {
            text.Return();
        }
    }
}
