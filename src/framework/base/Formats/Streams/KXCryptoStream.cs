/*
 * Adds nothing to the platform's CryptoStream but a self-test. SelfTest takes the MD5 of an array
 * as the expected value, then has Check repeat it over streams; each run goes through Time, which
 * makes a fresh hash, measures the work and gives the sum as hex.
 */
using System.Security.Cryptography;

namespace MLib;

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
        // The hash itself serves as the transform here: it passes the bytes on unchanged and sums
        // them up on the way.
        Check(nameof(KXCryptoStream), hash => Read(new KXCryptoStream(new MemoryStream(data), hash, CryptoStreamMode.Read)));
        Check(nameof(CryptoStream), hash => Read(new CryptoStream(new MemoryStream(data), hash, CryptoStreamMode.Read)));

        void Check(string name, Action<MD5> work) => Mini.Assert(Time(name, work) == expected, () => name);
    }

    private static string Time(string name, Action<MD5> work)
    {
        using var time = ExeTimer.End(name);
        using var hash = MD5.Create();
        work(hash);
        // Hash is set only once the last block was processed, by ComputeHash or by a crypto stream
        // that was read to its end.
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
