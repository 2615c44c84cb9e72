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
