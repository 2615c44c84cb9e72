/*
 * Hashes one byte array with MD5 in four ways: over the array, over a stream, and through two
 * kinds of hashing stream that are drained into Stream.Null. SelfTest times each way and compares
 * its digest with the first.
 */
using System.Security.Cryptography;

namespace MLib;

/// <summary>Bytes have the same digest however they are read.</summary>
public static class CryptoStreamSelfTest
{
    public static void SelfTest(byte[] data)
    {
        Dictionary<string, Func<byte[]>> ways = new()
        {
            ["ArrayMD5"] = () => MD5.HashData(data),
            ["StreamMD5"] = () => MD5.HashData(new MemoryStream(data)),
            ["HashingStream"] = () =>
            {
                using var md5 = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
                using (var stream = new HashingStream(new MemoryStream(data), md5))
                    stream.CopyTo(Stream.Null);
                return md5.GetHashAndReset();
            },
            ["CryptoStream"] = () =>
            {
                using var md5 = MD5.Create();
                using (var stream = new CryptoStream(new MemoryStream(data), md5, CryptoStreamMode.Read))
                    stream.CopyTo(Stream.Null);
                // Hash holds the digest only once the stream has been read to its end.
                return md5.Hash!;
            },
        };
        string? first = null;
        foreach (var (name, hash) in ways)
            using (ExeTimer.End(name))
            {
                var digest = Convert.ToHexString(hash());
                Mini.Info(digest);
                // The first digest is stored and compared with itself; the later ones are compared
                // with that stored value.
                Check.Equal(first ??= digest, digest, name);
            }
    }
}
