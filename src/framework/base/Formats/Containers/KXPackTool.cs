using System.Text;
using MLib.Files;

namespace MLib;

/// <summary>
/// Packs files so that a reader knows what it has: a magic text, the name of the codec behind its length, then what the
/// codec made.
/// </summary>
public static partial class KXPackTool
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
}
