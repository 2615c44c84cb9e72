using System.Runtime.InteropServices;
using System.Text;

namespace MLib;

/// <summary>
/// Writes UTF-16, which readers may copy into texts without decoding: for well-formed texts that is the same. A text
/// with half a surrogate pair is repaired in the bytes; from then on the run counts as plain UTF-16. Make one for each run.
/// </summary>
public sealed class SafeRawSer : ISimpleStrSer
{
    private const int MostShown = 100;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("SafeRawSer");

    /// <summary>A text was written that isn't what a plain copy of it would be.</summary>
    public bool FailBackToSystem { get; set; }

    public bool Word => true;
    public string Info => FailBackToSystem ? "快编码失败" : "快编码✓";

    public int GetByteCount(string str, object? state) => Encoding.Unicode.GetByteCount(str);

    public int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state)
    {
        var written = Encoding.Unicode.GetBytes(str, 0, str.Length, bytes, byteIndex);
        Mini.ThrowIfFalse(written == shouldSize, "程序编写错误：GetBytes和理论长度不同");
        if (!FailBackToSystem && !MemoryMarshal.AsBytes(str.AsSpan()).SequenceEqual(bytes.AsSpan(byteIndex, written)))
            FailBack(str, "无法被快速编码，和系统缺省的BYTE[]不同");
        return shouldSize;
    }

    private void FailBack(string str, string info)
    {
        FailBackToSystem = true;
        if (str.Length < MostShown)
            logger.Fatal("[{0}] {1}", str, info);
        else
            logger.Fatal("[{0}] {1}（字符串长度{2}）", str[..MostShown], info, str.Length);
    }
}
