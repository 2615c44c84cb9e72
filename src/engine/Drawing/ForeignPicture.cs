using System.Buffers.Binary;
using System.IO.Compression;

namespace Engine;

/// <summary>
/// A picture that the game didn't bring may be made to keep its reader busy: a small file can unpack to a thousand times its size, or lead
/// him through a large picture again and again.
/// </summary>
internal static class ForeignPicture
{
    /// <summary>Programs that save pictures make ten or so.</summary>
    private const int MostScans = 100;

    /// <exception cref="InvalidDataException">It isn't worth its reader's while.</exception>
    public static void Check(ReadOnlySpan<byte> file, int width, int height)
    {
        if (file.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8]) && file.Count((ReadOnlySpan<byte>)[0xFF, 0xDA]) > MostScans)
            throw new InvalidDataException("The picture comes in too many parts");
        if (!file.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P']))
            return;
        // Four colours of 16 bits, and a little more for each row.
        var left = (8L * width + 16) * height;
        using var unpacked = new DeflateStream(DataOf(file), CompressionMode.Decompress);
        var part = new byte[64 << 10];
        for (int read; (read = unpacked.Read(part)) > 0;)
        {
            if ((left -= read) < 0)
                throw new InvalidDataException($"The picture holds more than its {width} x {height} pixels");
        }
    }

    private static MemoryStream DataOf(ReadOnlySpan<byte> png)
    {
        const int Mark = 8, Head = 8, Sum = 4, PackedHead = 2;
        var data = new MemoryStream();
        for (var at = Mark; at + Head <= png.Length;)
        {
            var name = png.Slice(at + 4, 4);
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32BigEndian(png[at..]), png.Length - at - Head);
            if (name.SequenceEqual("IDAT"u8))
                data.Write(png.Slice(at + Head, length));
            else if (name.SequenceEqual("CgBI"u8))
                throw new InvalidDataException("The picture is packed for telephones");
            at += Head + length + Sum;
        }
        data.Position = Math.Min(PackedHead, data.Length);
        return data;
    }
}
