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

/// <summary>
/// Compresses what is left of a stream. The platform's compressors write nothing at all when there is nothing, which
/// readers take for a stream that was cut off; these write an empty one.
/// </summary>
public static class CompressionExts
{
    private static ReadOnlySpan<byte> EmptyZLib => [0x78, 0xDA, 3, 0, 0, 0, 0, 1];
    private static ReadOnlySpan<byte> EmptyGZip => [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    /// <summary>As small as it gets.</summary>
    public static void ZLibTo(this Stream source, Stream destination) =>
        source.CompressTo(destination, new ZLibStream(destination, CompressionLevel.SmallestSize, leaveOpen: true), EmptyZLib);

    public static void GZipTo(this Stream source, Stream destination) =>
        source.CompressTo(destination, new GZipStream(destination, CompressionLevel.Optimal, leaveOpen: true), EmptyGZip);

    private static void CompressTo(this Stream source, Stream destination, Stream compressor, ReadOnlySpan<byte> empty)
    {
        long count;
        using (compressor)
            count = source.DumpToByAP(compressor);
        if (count == 0)
            destination.Write(empty);
    }
}
