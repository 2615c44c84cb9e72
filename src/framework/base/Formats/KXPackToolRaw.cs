using System.Buffers.Binary;
using System.IO.Compression;
using K4os.Compression.LZ4;

namespace MLib;

/// <summary>Compresses the bodies of packets, without a container around them.</summary>
public static class KXPackToolRaw
{
    /// <summary>Old clients skip four bytes, whatever they are.</summary>
    private static ReadOnlySpan<byte> OldClientMark => [0x1F, 0x8B, 8, 0];

    public static byte[] LibGZipRAW(byte[] bytes) => Compress(bytes, []);
    public static byte[] LibGZipRAWOldClinent(byte[] bytes) => Compress(bytes, OldClientMark);

    /// <summary>Puts the compressed bytes in the buffer's place. On failure the caller keeps what it had.</summary>
    public static void SysZipRAWAndDispose(ref BufferFromPool buffer) => Compress(ref buffer, []);

    /// <inheritdoc cref="SysZipRAWAndDispose"/>
    public static void SysZipRAWOldClientAndDispose(ref BufferFromPool buffer) => Compress(ref buffer, OldClientMark);

    public static byte[] DeSysZipRAW(byte[] bytes, int offset, int size)
    {
        using var inflated = Inflated(bytes, offset, size);
        return inflated.ReadToEnd();
    }

    /// <summary>Inflates the buffer from an offset on, and takes it over when that works.</summary>
    public static BufferFromPool DeSysZipRAWAndReturnThis(ref BufferFromPool buffer, int offset)
    {
        var size = buffer.Size - offset;
        using var result = new KXPooledMemStream(size * 4, autoTakeOutWhenDispose: false, buffer.Owner);
        using (var inflated = Inflated(buffer.Data ?? [], buffer.Index + offset, size))
            inflated.DumpToByAP(result);
        buffer.Return();
        return result.TakeOut();
    }

    /// <summary>The length, low byte first, and one block.</summary>
    public static byte[] LZ4RAW(byte[] bytes)
    {
        var packed = new byte[sizeof(int) + LZ4Codec.MaximumOutputSize(bytes.Length)];
        BinaryPrimitives.WriteInt32LittleEndian(packed, bytes.Length);
        return packed[..(sizeof(int) + LZ4Codec.Encode(bytes, packed.AsSpan(sizeof(int))))];
    }

    public static byte[] DeLZ4RAW(byte[] bytes)
    {
        const int largestRatio = 255;
        var size = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        Mini.ThrowIfFalse(size >= 0 && size / largestRatio <= bytes.Length, "LZ4数据损坏");
        var plain = new byte[size];
        Mini.ThrowIfFalse(LZ4Codec.Decode(bytes.AsSpan(sizeof(int)), plain) == size, "LZ4数据损坏");
        return plain;
    }

    private static byte[] Compress(byte[] bytes, ReadOnlySpan<byte> mark)
    {
        using var result = new KXPooledMemStream(bytes.Length / 4, autoTakeOutWhenDispose: false);
        result.Write(mark);
        new MemoryStream(bytes).GZipTo(result);
        return result.ToArray();
    }

    private static void Compress(ref BufferFromPool buffer, ReadOnlySpan<byte> mark)
    {
        using var result = new KXPooledMemStream(buffer.Size / 4, autoTakeOutWhenDispose: false, buffer.Owner);
        result.Write(mark);
        new MemoryStream(buffer.Data ?? [], buffer.Index, buffer.Size).GZipTo(result);
        buffer.Return();
        buffer = result.TakeOut();
    }

    private static GZipStream Inflated(byte[] bytes, int offset, int size) =>
        new(new MemoryStream(bytes, offset, size), CompressionMode.Decompress);
}
