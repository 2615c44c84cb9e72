using System.IO.Compression;
using System.Security.Cryptography;

namespace MLib;

/// <summary>The plain bytes of a message that has only its head encrypted.</summary>
public class DeScutDesStream : KXInputStream
{
    private readonly Stream input;
    private BufferFromPool head;

    /// <summary>Takes the input over, if it can be read.</summary>
    public DeScutDesStream(TDES tdes, Stream input)
    {
        head = tdes.DecryptHead(nameof(DeScutDesStream), input);
        this.input = input;
    }

    protected override int ReadInner(Span<byte> buffer)
    {
        var count = head.TakeFront(buffer);
        if (count == buffer.Length)
            return count;
        head.Return();
        return count + input.Read(buffer[count..]);
    }

    protected override void DisposeInner()
    {
        head.Return();
        input.Dispose();
    }
}

/// <summary>The content of a container with an encrypted head.</summary>
/// <param name="input">Taken over, if it is such a container.</param>
public sealed class DeEasyDesStream(Stream input) : DeScutDesStream(
    TDES.LocalInstance, KXPackTool.Open(input, KXFileFormat.EASYDES, "文件不是EASYDES格式: [{0}]"));

/// <summary>The content of a zlib container.</summary>
/// <param name="input">Taken over, if it is such a container.</param>
public sealed class DeKXIconzipStream(Stream input) : KXInputStream
{
    private readonly ZLibStream inflated =
        new(KXPackTool.Open(input, KXFileFormat.DEFLATEZIP, "文件不是 KXIconzip 格式"), CompressionMode.Decompress);

    protected override int ReadInner(Span<byte> buffer) => inflated.Read(buffer);
    protected override void DisposeInner() => inflated.Dispose();
}

/// <summary>Passes the bytes of another stream through a transform.</summary>
public sealed class KXCryptoStream(Stream stream, ICryptoTransform transform, CryptoStreamMode mode, bool leaveOpen = false)
    : CryptoStream(stream, transform, mode, leaveOpen)
{
    /// <summary>Hashes data in four ways, which must give the same, and tells what each took.</summary>
    public static void SelfTest(byte[] data)
    {
        var expected = Time("ArrayMD5", hash => hash.ComputeHash(data));
        Check("StreamMD5", hash =>
        {
            using var memory = new MemoryStream(data);
            hash.ComputeHash(memory);
        });
        Check(nameof(KXCryptoStream), hash => Read(new KXCryptoStream(new MemoryStream(data), hash, CryptoStreamMode.Read)));
        Check(nameof(CryptoStream), hash => Read(new CryptoStream(new MemoryStream(data), hash, CryptoStreamMode.Read)));

        void Check(string name, Action<MD5> work) => Mini.Assert(Time(name, work) == expected, () => name);
    }

    private static string Time(string name, Action<MD5> work)
    {
        using var time = ExeTimer.End(name);
        using var hash = MD5.Create();
        work(hash);
        var sum = hash.Hash!.ToHex();
        sum.InfoToMini();
        return sum;
    }

    private static void Read(CryptoStream stream)
    {
        using (stream)
            stream.DumpTo(Stream.Null);
    }
}
