using System.IO.Compression;
using MLib.Files;

namespace MLib;

/// <summary>Containers in containers: the program's packed data is zlib inside an encrypted head.</summary>
public static class KXPackToolEx
{
    /// <summary>The content of packed data; null, and a line in the log, when it is packed in another way.</summary>
    /// <param name="display">Gets how long it took; otherwise the log does.</param>
    public static byte[]? AutoDeFile(byte[] data, Action<string>? display = null)
    {
        display ??= DefaultLogger.Perf.Info;
        var packed = new MemoryStream(data);
        switch (KXPackTool.TryReadFileFormat(packed))
        {
            case KXFileFormat.EASYDES:
                Stream inner;
                using (ExeTimer.GetEndIndent("加载Values-AutoDeFile-文件头格式-EasyDes", display))
                    inner = new DeScutDesStream(TDES.LocalInstance, packed);
                using (inner)
                    return Inflate(inner, display);
            case KXFileFormat.LEGENCY:
                return Refuse("当前源码不支持 LEGENCY");
            default:
                return Refuse("values文件格式错误");
        }
    }

    public static byte[] DeflateZip_EasyDes(byte[] data) => KXPackTool.EasyDes(KXPackTool.DeflateZip(data));
    public static byte[] DeEasyDes_DeDeflateZip(byte[] data) => KXPackTool.DeDeflateZip(KXPackTool.DeEasyDes(data));

    public static void DeflateZip_EasyDes(string src, string dst)
    {
        using (ExeTimer.GetEndIndent($"IonicZip_EasyDes: [{src}]=>[{dst}]", DefaultLogger.Perf))
            ConvertTwice(src, dst, ".IonicZip_EasyDes.TMP", KXPackTool.DeflateZip, KXPackTool.EasyDes);
    }

    public static void DeEasyDes_DeDeflateZip(string src, string dst)
    {
        using (ExeTimer.GetEndIndent($"DeEasyDes_DeIonicZip: [{src}]=>[{dst}]", DefaultLogger.Perf))
            ConvertTwice(src, dst, ".DeEasyDes_DeIonicZip.TMP", KXPackTool.DeEasyDes, KXPackTool.DeDeflateZip);
    }

    /// <summary>The packed file is as old as its source.</summary>
    public static void DeflateZip_EasyDesSameLWT(string src, string dst)
    {
        DeflateZip_EasyDes(src, dst);
        File.SetLastWriteTimeUtc(dst, File.GetLastWriteTimeUtc(src));
    }

    /// <summary>Packs and unpacks random data, on whatever device this is.</summary>
    public static void DeflateZip_EasyDesSelfTest()
    {
        var data = Mini.CreateRandomBytes(131_072, 240_640);
        var packed = DeflateZip_EasyDes(data);
        using var stream = new DeKXIconzipStream(new DeEasyDesStream(new MemoryStream(packed)));
        foreach (var unpacked in new[] { DeEasyDes_DeDeflateZip(packed), stream.ReadToEnd() })
            Mini.ThrowIfFalse(unpacked.AsSpan().SequenceEqual(data), "IonicZip_EasyDes自测失败");
        DefaultLogger.Booter.Success("IonicZip_EasyDes自测成功[{0}]", data.Length.ToMBKBB());
    }

    private static byte[]? Inflate(Stream inner, Action<string> display)
    {
        switch (KXPackTool.ReadHeader(inner))
        {
            case KXFileFormat.DEFLATEZIP:
                using (ExeTimer.GetEndIndent("加载Values-AutoDeFile-文件头格式-KXIZip", display))
                using (var inflated = new ZLibStream(inner, CompressionMode.Decompress))
                    return KXPackTool.Collect(inflated.CopyTo);
            case KXFileFormat.KXLZMA:
                return Refuse("当前源码不支持LZMA");
            case null:
                throw new Exception(KXPackTool.UnknownHead);
            default:
                return Refuse("values文件格式错误");
        }
    }

    private static byte[]? Refuse(string why)
    {
        DefaultLogger.Booter.Fatal(why);
        return null;
    }

    private static void ConvertTwice(string src, string dst, string between, Action<string, string> first, Action<string, string> second)
    {
        var temp = dst + between;
        try
        {
            first(src, temp);
            second(temp, dst);
        }
        finally
        {
            temp.Delete();
        }
    }
}
