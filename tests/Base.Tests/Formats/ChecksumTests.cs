/*
 * Tests the checksum helpers against fixed results for texts, byte arrays, a stream and files. The
 * file test also checks that hashing asks for no more than reading, and how a missing file is
 * reported.
 */
using System.Text;

namespace Base.Tests.Formats;

public sealed class ChecksumTests
{
    [Fact]
    public void Checksums_are_what_others_compute()
    {
        Assert.Equal(0u, Crc32.GetCrc32(""));
        Assert.Equal(0xB17BFA4C, Crc32.GetCrc32("青岚谷 valley"));
        Assert.Equal("8773", Crc32.CRC16_C("abc"u8.ToArray()));
        Assert.Equal("255255", Crc32.CRC16_C([]));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", MD5Utils.Encrypt([]));
        Assert.Equal("1cd160bab33420f769b4f83c6235261b", MD5Utils.Encrypt("青岚谷"));
        Assert.Equal("1cd160bab33420f769b4f83c6235261b", MD5Utils.Encrypt(new Trickle(Encoding.UTF8.GetBytes("青岚谷"))));
        Assert.Equal("Encrypt(str)，str不应该为null", Assert.Throws<Mini.KXNullReferenceException>(() => MD5Utils.Encrypt((string)null!)).Message);
    }

    [Fact]
    public void Files_are_only_read()
    {
        var file = Path.GetTempFileName();
        Assert.Equal(0, FileCrc32Utils.GetFileCrc32(file));
        // The cast keeps the low eight bits, so i = 37 gives 259 - 256 = 3.
        File.WriteAllBytes(file, [.. Enumerable.Range(0, 1000).Select(i => (byte)(i * 7))]);
        // A helper that opened the file for writing would be refused from here on.
        File.SetAttributes(file, FileAttributes.ReadOnly);
        Assert.Equal(290117119, FileCrc32Utils.GetFileCrc32(file));
        // Another open reader must not keep the file from being hashed.
        using (File.OpenRead(file))
            Assert.Equal(MD5Utils.Encrypt(File.ReadAllBytes(file)), MD5Utils.GetMD5WithFilePath(file));
        Assert.True(MD5Utils.MD5Cost > TimeSpan.Zero);
        File.SetAttributes(file, FileAttributes.Normal);
        File.Delete(file);

        // The file is deleted by now: the helper throws with its own message and keeps the cause
        // as InnerException.
        var e = Assert.Throws<Exception>(() => MD5Utils.GetMD5WithFilePath(file));
        Assert.Equal("GetMD5HashFromFile() fail.", e.Message);
        Assert.IsType<FileNotFoundException>(e.InnerException);
    }
}
