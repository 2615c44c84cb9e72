using System.Security.Cryptography;

namespace MLib;

/// <summary>Passes the bytes of another stream through a transform.</summary>
public sealed class KXCryptoStream(Stream stream, ICryptoTransform transform, CryptoStreamMode mode, bool leaveOpen = false)
    : CryptoStream(stream, transform, mode, leaveOpen)
{
    /// <summary>Hashes data in four ways, for a developer who compares the sums and the times.</summary>
    public static void SelfTest(byte[] data)
    {
        Time("ArrayMD5", hash => hash.ComputeHash(data));
        Time("StreamMD5", hash =>
        {
            using var memory = new MemoryStream(data);
            hash.ComputeHash(memory);
        });
        Time(nameof(KXCryptoStream), hash => Read(new KXCryptoStream(new MemoryStream(data), hash, CryptoStreamMode.Read)));
        Time(nameof(CryptoStream), hash => Read(new CryptoStream(new MemoryStream(data), hash, CryptoStreamMode.Read)));
    }

    private static void Time(string name, Action<MD5> work)
    {
        using var time = ExeTimer.End(name);
        using var hash = MD5.Create();
        work(hash);
        hash.Hash!.ToHex().InfoToMini();
    }

    private static void Read(CryptoStream stream)
    {
        using (stream)
            stream.DumpTo(Stream.Null);
    }
}
