using System.IO.Compression;

namespace MLib;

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
