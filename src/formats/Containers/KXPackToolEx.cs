using MLib.Files;

namespace MLib;

/// <summary>Containers in containers: the program's packed data is zlib inside an encrypted head.</summary>
public static class KXPackToolEx
{
    /// <summary>The content of packed data; null, and a line in the log, when it is packed in another way.</summary>
    public static byte[]? AutoDeFile(byte[] data)
    {
        switch (KXPackTool.TryReadFileFormat(data))
        {
            case KXFileFormat.EASYDES:
                return Inflate(KXPackTool.DeEasyDes(data));
            case KXFileFormat.LEGENCY:
                return Refuse("当前源码不支持 LEGENCY");
            default:
                return Refuse("values文件格式错误");
        }
    }

    public static byte[] DeflateZip_EasyDes(byte[] data) => KXPackTool.EasyDes(KXPackTool.DeflateZip(data));
    public static byte[] DeEasyDes_DeDeflateZip(byte[] data) => KXPackTool.DeDeflateZip(KXPackTool.DeEasyDes(data));

    public static void DeflateZip_EasyDes(string src, string dst) =>
        ConvertTwice(src, dst, ".IonicZip_EasyDes.TMP", KXPackTool.DeflateZip, KXPackTool.EasyDes);

    public static void DeEasyDes_DeDeflateZip(string src, string dst) =>
        ConvertTwice(src, dst, ".DeEasyDes_DeIonicZip.TMP", KXPackTool.DeEasyDes, KXPackTool.DeDeflateZip);

    /// <summary>The packed file is as old as its source.</summary>
    public static void DeflateZip_EasyDesSameLWT(string src, string dst)
    {
        DeflateZip_EasyDes(src, dst);
        File.SetLastWriteTimeUtc(dst, File.GetLastWriteTimeUtc(src));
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

    private static byte[]? Inflate(byte[] inner) => KXPackTool.TryReadFileFormat(inner) switch
    {
        KXFileFormat.DEFLATEZIP => KXPackTool.DeDeflateZip(inner),
        KXFileFormat.KXLZMA => Refuse("当前源码不支持LZMA"),
        _ => Refuse("values文件格式错误"),
    };

    private static byte[]? Refuse(string why)
    {
        DefaultLogger.Booter.Fatal(why);
        return null;
    }
}
