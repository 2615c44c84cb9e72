using System.IO.Compression;

namespace MLib;

/// <summary>Compresses messages. Four bytes at the beginning tell whether one is compressed.</summary>
public static class GzipUtils
{
    private static ReadOnlySpan<byte> GZipHead => [0x1F, 0x8B, 8, 0];
    private static ReadOnlySpan<byte> PlainHead => [0x2F, 0x8B, 8, 0];

    public static byte[] EnCompress(byte[] input)
    {
        using var output = new KXPooledMemStream();
        new MemoryStream(input).GZipTo(output);
        return output.ToArray();
    }

    public static byte[] DeCompress(byte[] input, int offet, int size)
    {
        using var content = new GZipStream(new MemoryStream(input, offet, size), CompressionMode.Decompress);
        return content.ReadToEnd();
    }

    public static bool IsGZipData(byte[]? data, int offset) => data is not null && data.AsSpan(offset).StartsWith(GZipHead);

    /// <summary>The rest of the message is its content as it is.</summary>
    public static bool IsPlainData(byte[]? data, int offset) => data is not null && data.AsSpan(offset).StartsWith(PlainHead);
}
