using System.IO.Compression;
using System.Text;
using MLib.Files;

namespace MLib;

/// <summary>
/// Packs files so that a reader knows what it has: a magic text, the name of the codec behind its length, then what the
/// codec made.
/// </summary>
public static class KXPackTool
{
    public const string KX_EASYDES_HEAD = "EasyDes";
    public const string KX_DeflateZip_HEAD = "IonicZip";
    public const string KX_LZMA_HEAD = "LZMA";
    public const string KX_LibGZip_HEAD = "SharpZipLib";
    public const string KX_SysZip_HEAD = "SysZip";
    public const string KX_LZ4_HEAD = "LZ4";

    /// <summary>How many bytes of a file <see cref="KXFileFormat.EASYDES"/> encrypts.</summary>
    public const int EASY_DES_BLOCK_SIZE = 8192;

    internal const string UnknownHead = "文件损坏或者程序编写错误，无法识别文件头。";

    public static ReadOnlySpan<byte> KX_FILE_HEAD => "ZelFramework.KXConfigTable.FileFormat"u8;

    public static void WriteFileFormat(Stream output, KXFileFormat format)
    {
        if (format == KXFileFormat.LEGENCY)
            return;
        var name = Encoding.UTF8.GetBytes(NameOf(format));
        output.Write(KX_FILE_HEAD);
        output.WriteByte((byte)name.Length);
        output.Write(name);
    }

    /// <summary>Reads the header, and leaves the stream behind it.</summary>
    /// <param name="allowRollBack">The stream can go back to where it was, when there is no header that is known.</param>
    /// <param name="allowLegency">A file without a header is fine; it needs the way back.</param>
    public static KXFileFormat TryReadFileFormat(Stream input, bool allowRollBack = true, bool allowLegency = true)
    {
        var start = allowRollBack ? input.Position : 0;
        var format = ReadHeader(input);
        if (format is not (null or KXFileFormat.LEGENCY))
            return format.Value;
        if (allowRollBack)
            input.Position = start;
        Mini.ThrowIfTrue(format is null, UnknownHead);
        Mini.ThrowIfFalse(allowLegency, "文件格式错误：是LEGENCY格式");
        Mini.ThrowIfFalse(allowRollBack, "程序编写错误：传统版本的文件必须允许rollBack");
        return KXFileFormat.LEGENCY;
    }

    public static KXFileFormat TryReadFileFormat(byte[] data) => TryReadFileFormat(new MemoryStream(data));

    public static KXFileFormat ReadFileFormatNonLegency(Stream input) =>
        TryReadFileFormat(input, allowRollBack: false, allowLegency: false);

    /// <summary>The source is opened first; the destination gets its new content whole or not at all.</summary>
    public static void ConvertFileBy(string src, string dst, Action<Stream, Stream> converter)
    {
        using var source = File.OpenRead(src);
        dst.ReplaceBy(destination => converter(source, destination));
    }

    public static byte[] ConvertBytesBy(byte[] data, Action<Stream, Stream> converter) =>
        Collect(result => converter(new MemoryStream(data), result));

    /// <summary>What an action writes.</summary>
    internal static byte[] Collect(Action<Stream> write)
    {
        var result = new CollectingStream();
        try
        {
            write(result);
            return result.TakeArray();
        }
        finally
        {
            result.Release();
        }
    }

    /// <summary>Moves a stream behind the header of a container that has to be of this format.</summary>
    /// <param name="error">Gets the format that it has instead.</param>
    internal static Stream Open(Stream input, KXFileFormat expected, string error)
    {
        var format = ReadFileFormatNonLegency(input);
        Mini.ThrowIfFalse(format == expected, error, format);
        return input;
    }

    /// <summary>Null for a codec that nobody knows. The stream doesn't go back.</summary>
    internal static KXFileFormat? ReadHeader(Stream input)
    {
        Span<byte> magic = stackalloc byte[KX_FILE_HEAD.Length];
        if (input.ReadAtLeast(magic, magic.Length, throwOnEndOfStream: false) < magic.Length || !magic.SequenceEqual(KX_FILE_HEAD))
            return KXFileFormat.LEGENCY;
        var length = input.ReadByte();
        if (length < 0)
            throw new EndOfStreamException();
        // A longer length has a second byte, and no name of ours is so long.
        if (length > sbyte.MaxValue)
            return null;
        Span<byte> name = stackalloc byte[length];
        input.ReadExactly(name);
        return FormatOf(Encoding.UTF8.GetString(name));
    }

    private static string NameOf(KXFileFormat format) => format switch
    {
        KXFileFormat.EASYDES => KX_EASYDES_HEAD,
        KXFileFormat.DEFLATEZIP => KX_DeflateZip_HEAD,
        KXFileFormat.KXLZMA => KX_LZMA_HEAD,
        KXFileFormat.LIBGZIP => KX_LibGZip_HEAD,
        KXFileFormat.SYSZIP => KX_SysZip_HEAD,
        KXFileFormat.LZ4 => KX_LZ4_HEAD,
        _ => throw new ArgumentOutOfRangeException(nameof(format)),
    };

    private static KXFileFormat? FormatOf(string name) => name switch
    {
        KX_EASYDES_HEAD => KXFileFormat.EASYDES,
        KX_DeflateZip_HEAD => KXFileFormat.DEFLATEZIP,
        KX_LZMA_HEAD => KXFileFormat.KXLZMA,
        KX_LibGZip_HEAD => KXFileFormat.LIBGZIP,
        KX_SysZip_HEAD => KXFileFormat.SYSZIP,
        KX_LZ4_HEAD => KXFileFormat.LZ4,
        _ => null,
    };

    // Each codec works on files, on arrays and on streams. Of the streams, encryption closes both, compression its output and
    // decompression its input.

    public static void EasyDes(string src, string dst) => ConvertFileBy(src, dst, EasyDes);
    public static byte[] EasyDes(byte[] data) => ConvertBytesBy(data, EasyDes);

    public static void EasyDes(Stream input, Stream output)
    {
        using (input)
        using (output)
        {
            WriteFileFormat(output, KXFileFormat.EASYDES);
            var head = input.ReadUpTo("EasyDes", EASY_DES_BLOCK_SIZE);
            try
            {
                TDES.LocalInstance.EncrytFirst(ref head, EASY_DES_BLOCK_SIZE);
                head.WriteToStream(output);
            }
            finally
            {
                head.Return();
            }
            input.DumpToByAP(output);
        }
    }

    public static void DeEasyDes(string src, string dst) => ConvertFileBy(src, dst, DeEasyDes);
    public static byte[] DeEasyDes(byte[] data) => ConvertBytesBy(data, DeEasyDes);

    public static void DeEasyDes(Stream input, Stream output)
    {
        using (input)
        using (output)
        {
            Expect(input, KXFileFormat.EASYDES, "EasyDes");
            using var plain = new DeScutDesStream(TDES.LocalInstance, input);
            plain.DumpToByAP(output);
        }
    }

    public static void DeflateZip(string src, string dst) => ConvertFileBy(src, dst, DeflateZip);
    public static byte[] DeflateZip(byte[] data) => ConvertBytesBy(data, DeflateZip);
    public static void DeflateZip(Stream input, Stream output) =>
        Compress(input, output, KXFileFormat.DEFLATEZIP, CompressionExts.ZLibTo);

    public static void DeDeflateZip(string src, string dst) => ConvertFileBy(src, dst, DeDeflateZip);
    public static byte[] DeDeflateZip(byte[] data) => ConvertBytesBy(data, DeDeflateZip);
    public static void DeDeflateZip(Stream input, Stream output) =>
        Decompress(input, output, KXFileFormat.DEFLATEZIP, "IONICZIP", new ZLibStream(input, CompressionMode.Decompress));

    public static void LibGZip(string src, string dst) => ConvertFileBy(src, dst, LibGZip);
    public static byte[] LibGZip(byte[] data) => ConvertBytesBy(data, LibGZip);
    public static void LibGZip(Stream input, Stream output) =>
        Compress(input, output, KXFileFormat.LIBGZIP, CompressionExts.GZipTo);

    public static void DeLibGZip(string src, string dst) => ConvertFileBy(src, dst, DeLibGZip);
    public static byte[] DeLibGZip(byte[] data) => ConvertBytesBy(data, DeLibGZip);
    public static void DeLibGZip(Stream input, Stream output) =>
        Decompress(input, output, KXFileFormat.LIBGZIP, "SHARPZIPLIB", new GZipStream(input, CompressionMode.Decompress));

    public static void SysZip(string src, string dst) => ConvertFileBy(src, dst, SysZip);
    public static byte[] SysZip(byte[] data) => ConvertBytesBy(data, SysZip);
    public static void SysZip(Stream input, Stream output) =>
        Compress(input, output, KXFileFormat.SYSZIP, CompressionExts.GZipTo);

    public static void DeSysZip(string src, string dst) => ConvertFileBy(src, dst, DeSysZip);
    public static byte[] DeSysZip(byte[] data) => ConvertBytesBy(data, DeSysZip);
    public static void DeSysZip(Stream input, Stream output) =>
        Decompress(input, output, KXFileFormat.SYSZIP, "SYSZIP", new GZipStream(input, CompressionMode.Decompress));

    private static void Compress(Stream input, Stream output, KXFileFormat format, Action<Stream, Stream> compress)
    {
        using (output)
        {
            WriteFileFormat(output, format);
            compress(input, output);
        }
    }

    private static void Decompress(Stream input, Stream output, KXFileFormat format, string name, Stream inflated)
    {
        using (inflated)
        {
            Expect(input, format, name);
            inflated.CopyTo(output);
        }
    }

    private static void Expect(Stream input, KXFileFormat format, string name) =>
        Mini.ThrowIfFalse(TryReadFileFormat(input) == format, "程序编写错误：该文件不是{0}文件。", name);
}

/// <summary>What a packed file was packed with.</summary>
public enum KXFileFormat
{
    /// <summary>A file from before there were containers: it has no header.</summary>
    LEGENCY = 0,

    /// <summary>The first bytes encrypted.</summary>
    EASYDES = 1,

    /// <summary>zlib.</summary>
    DEFLATEZIP = 2,

    /// <summary>Known by name only.</summary>
    KXLZMA = 3,

    /// <summary>gzip.</summary>
    LIBGZIP = 4,

    /// <summary>gzip.</summary>
    SYSZIP = 5,

    /// <summary>Known by name only.</summary>
    LZ4 = 6,
}
