using System.Runtime.InteropServices;
using System.Text;

namespace MLib;

public interface ISimpelEncoding : ISimpleStrSer, ISimpleStrDeSer;

/// <summary>Writes texts as bytes: the caller asks for the size, stores it, and then wants exactly that many bytes.</summary>
public interface ISimpleStrSer : IStrForm
{
    /// <param name="shouldSize">What <see cref="GetByteCount"/> said.</param>
    /// <param name="state">What belongs to the caller's run: a <see cref="StringInternLib"/> or nothing.</param>
    int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state);

    int GetByteCount(string str, object? state);
}

public interface ISimpleStrDeSer : IStrForm
{
    /// <inheritdoc cref="ISimpleStrSer.GetBytes"/>
    string GetString(byte[] bytes, int index, int count, object? state);
}

/// <summary>The form that texts take in bytes.</summary>
public interface IStrForm
{
    /// <summary>16-bit units, so always an even number of bytes; otherwise UTF-8.</summary>
    bool Word { get; }

    string Info { get; }
}

/// <summary>How a stored table writes its texts.</summary>
public enum EncodingType
{
    None = 0,
    UTF16 = 1,
    UTF8 = 2,
    RAW = 3,
}

/// <summary>A codec that is one of the platform's encodings. What isn't well-formed becomes U+FFFD.</summary>
public abstract class SystemStrCodec<T>(Encoding encoding, bool word, string info)
    : SingletonI<T, ISimpelEncoding>, ISimpelEncoding
    where T : SystemStrCodec<T>, new()
{
    public bool Word => word;
    public string Info => info;

    public int GetByteCount(string str, object? state) => encoding.GetByteCount(str);

    public int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state) =>
        encoding.GetBytes(str, 0, str.Length, bytes, byteIndex);

    public virtual string GetString(byte[] bytes, int index, int count, object? state) =>
        encoding.GetString(bytes, index, count);
}

public sealed class UTF8Simple() : SystemStrCodec<UTF8Simple>(Encoding.UTF8, word: false, "快编码X");
public sealed class UTF16Simple() : SystemStrCodec<UTF16Simple>(Encoding.Unicode, word: true, "UTF16★");

/// <summary>As <see cref="UTF8Simple"/>, reading in one pass: the characters are made in a rented array.</summary>
public sealed class UTF8SimpleWithCharArrayPool()
    : SystemStrCodec<UTF8SimpleWithCharArrayPool>(Encoding.UTF8, word: false, "快编码X")
{
    public override string GetString(byte[] bytes, int index, int count, object? state) =>
        CharSpanStringPoolUtils.ToStrByPool(bytes, index, count, Encoding.UTF8);
}

/// <summary>Copies the 16-bit units of a text as they are, low byte first; even those that are no characters survive.</summary>
internal sealed class RawEncoding : SingletonI<RawEncoding, ISimpelEncoding>, ISimpelEncoding
{
    public bool Word => true;
    public string Info => "快编码✓";

    public int GetByteCount(string str, object? state) => str.Length * sizeof(char);

    public int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state)
    {
        Mini.ThrowIfFalse(shouldSize == str.Length * sizeof(char), "编程错误：GetBytes的理论值不是StrLen*2");
        MemoryMarshal.AsBytes(str.AsSpan()).CopyTo(bytes.AsSpan(byteIndex));
        return shouldSize;
    }

    public string GetString(byte[] bytes, int index, int count, object? state) =>
        CodeFix.CreateString(bytes, index, count);
}

/// <summary>For reading only: <see cref="SafeRawSer"/> writes the same, and notices texts that others couldn't read.</summary>
public static class RawEncodingDevonly
{
    public static ISimpelEncoding TheOne => RawEncoding.Instance;
}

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

public static class CodeFix
{
    public static Span<T> CreateSpan<T>(T[]? array, int start, int length) => new(array, start, length);

    /// <param name="mem">The address of the first element, which stays where it is.</param>
    public static unsafe Span<T> CreateSpan<T>(nint mem, int size) => new((void*)mem, size);

    /// <summary>Reads UTF-16 code units, low byte first, unchanged; an odd last byte is dropped.</summary>
    public static string CreateString(byte[] bytes, int index, int count) =>
        new(MemoryMarshal.Cast<byte, char>(bytes.AsSpan(index, count)));
}
