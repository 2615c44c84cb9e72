using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;

namespace MLib;

public static class StreamExt
{
    public const int DefaultBufferSize = 8192;

    /// <inheritdoc cref="MinExt.DumpTo"/>
    public static long DumpTo(this Stream source, Stream destination, int maxlen = int.MaxValue) =>
        source.DumpToByAP(destination, maxlen);

    public static void DumpTo(this BinaryReader reader, BinaryWriter writer) => reader.DumpTo(writer, new byte[DefaultBufferSize]);

    public static void DumpTo(this BinaryReader reader, BinaryWriter writer, byte[] buffer)
    {
        while (reader.Read(buffer, 0, buffer.Length) is > 0 and var count)
            writer.Write(buffer, 0, count);
    }

    /// <summary>What is left of the stream.</summary>
    public static byte[] ReadToEnd(this Stream stream)
    {
        using var all = new KXPooledMemStream();
        stream.DumpToByAP(all);
        return all.ToArray();
    }

    public static byte[] ReadFullyG(this Stream input) => input.ReadFullyG(DefaultBufferSize);

    public static byte[] ReadFullyG(this Stream input, int bufferSize)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(bufferSize);
        return input.ReadFullyG(new byte[bufferSize]);
    }

    public static byte[] ReadFullyG(this Stream input, byte[] buffer)
    {
        ArgumentNullException.ThrowIfNull(buffer);
        ArgumentNullException.ThrowIfNull(input);
        if (buffer.Length == 0)
            throw new ArgumentException("Buffer has length of 0");
        using var all = new KXPooledMemStream();
        input.DumpTo(all, buffer);
        return all.ToArray();
    }

    /// <summary>The length, low byte first, then the characters; what isn't ASCII becomes a question mark.</summary>
    public static Stream WriteASCII(this Stream stream, string str)
    {
        var ascii = Encoding.ASCII.GetBytes(str);
        Span<byte> length = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(length, ascii.Length);
        stream.Write(length);
        stream.Write(ascii);
        return stream;
    }

    /// <summary>The text in UTF-8.</summary>
    public static MemoryStream GenerateStreamFromString(this string? value) => new(Encoding.UTF8.GetBytes(value ?? ""));

    /// <summary>Reads as far as lines are asked for, and closes the stream in the end.</summary>
    public static IEnumerable<string> ReadLines(this Stream stream, Encoding encoding)
    {
        using var reader = new StreamReader(stream, encoding);
        while (reader.ReadLine() is { } line)
            yield return line;
    }

    public static IEnumerable<string> SplitToLines(this string? str)
    {
        using var reader = new StringReader(str ?? "");
        while (reader.ReadLine() is { } line)
            yield return line;
    }

    /// <summary>Whatever state it is in.</summary>
    public static void SafeShutDownAndClose(this Socket socket)
    {
        Mini.EatException(() => socket.Shutdown(SocketShutdown.Both));
        Mini.EatException(socket.Close);
    }
}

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

public static class MinExt
{
    /// <summary>Copies until the source ends, through a buffer of the caller's, and returns how many bytes it copied.</summary>
    /// <param name="maxLen">The largest int means no limit.</param>
    public static long DumpTo(this Stream source, Stream destination, byte[] buffer, int maxLen = int.MaxValue)
    {
        var limit = maxLen == int.MaxValue ? long.MaxValue : maxLen;
        long sum = 0;
        while (sum < limit)
        {
            var count = source.Read(buffer, 0, (int)Math.Min(buffer.Length, limit - sum));
            if (count == 0)
                break;
            destination.Write(buffer, 0, count);
            sum += count;
        }
        return sum;
    }

    /// <summary>Two digits for each byte.</summary>
    public static byte[] HexToByteArray(this string hex)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(hex.Length % 2, 0);
        return Convert.FromHexString(hex);
    }
}
