using System.IO.Compression;

namespace MLib;

// Each codec works on files, on arrays and on streams. Of the streams, encryption closes both, compression its output and
// decompression its input.
public static partial class KXPackTool
{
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
