/*
 * Tests AES encryption of files and the packing of messages by GzipUtils. Files live in the temp
 * folder provided by InTempFolder. The first test makes the full round trip, the second checks
 * that failures leave the target alone, and the third covers how packed data is recognised and
 * unpacked.
 */
using System.Security.Cryptography;
using System.Text;
using MLib.Files;

namespace Base.Tests.Files;

public sealed class AesTests : InTempFolder
{
    /// <summary>
    /// Hex text in mixed case: 16 * 4 digits make a key of 32 bytes, 16 * 2 digits an IV of 16
    /// bytes.
    /// </summary>
    private static readonly (string, string) keyIV = (string.Concat(Enumerable.Repeat("0aFF", 16)), string.Concat(Enumerable.Repeat("01", 16)));

    /// <summary>
    /// Padding adds 1 to 16 bytes: 31 becomes 32, and a multiple of 16 gains a whole block, so 0
    /// becomes 16 and 70000 becomes 70016.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(31, 32)]
    [InlineData(70_000, 70_000 + 16 - 70_000 % 16)]
    public async Task A_file_can_be_locked_and_opened_again(int size, int locked)
    {
        var content = RandomNumberGenerator.GetBytes(size);
        var (open, secret) = (Root.Sub("open").WriteAllBytes(content), Root.Sub("secret"));
        MLibMin.AesEncryp(open, secret, keyIV, new byte[100]);
        Assert.Equal(locked, secret.FileSize());

        // The empty array is too small, so a new one as long as the locked file is returned; only
        // its first length bytes are content. A work buffer of 7 bytes, less than one block, must
        // do.
        var (fresh, length) = MLibMin.AesDecryp(secret, [], keyIV, new byte[7]);
        Assert.Equal((locked, size), (fresh.Length, length));
        var buffer = new byte[1 << 20];
        var reused = await MLibMin.AesDecrypAsync(secret, buffer, keyIV, new byte[8192]);
        // A buffer that is large enough is used itself, so bytes beyond reused.Length are not part
        // of the result.
        Assert.Same(buffer, reused.Data);
        Assert.Equal(content, buffer[..reused.Length]);

        // Without its last byte the file no longer consists of whole blocks.
        secret.WriteAllBytes(secret.ReadAllBytes()[..^1]);
        await Assert.ThrowsAsync<CryptographicException>(() => MLibMin.AesDecrypAsync(secret, buffer, keyIV, new byte[9]));
    }

    [Fact]
    public void A_failure_leaves_the_old_file()
    {
        var secret = Write("secret", "old");
        Assert.Throws<FileNotFoundException>(() => MLibMin.AesEncryp(Root.Sub("none"), secret, keyIV, new byte[9]));
        // Source and target are the same file and the key has 3 bytes, so the key must be refused
        // before the target is opened for writing.
        Assert.Throws<ArgumentException>(() => MLibMin.AesEncryp(secret, secret, new byte[3], new byte[16], new byte[9]));
        Assert.Equal("old", secret.ReadAllText());
        Assert.Throws<FormatException>(() => "xx".HexToByteArray());
        Assert.Throws<ArgumentOutOfRangeException>(() => "0aF".HexToByteArray());
    }

    [Fact]
    public void Messages_tell_whether_they_are_compressed()
    {
        // An empty message and one of 150000 bytes, as the character takes three bytes in UTF-8.
        foreach (var content in new[] { [], Encoding.UTF8.GetBytes(new string('岚', 50_000)) })
        {
            var packed = GzipUtils.EnCompress(content);
            // With only three bytes left the check answers false instead of reading past the end.
            Assert.True(GzipUtils.IsGZipData(packed, 0) && !GzipUtils.IsPlainData(packed, 0) && !GzipUtils.IsGZipData(packed, packed.Length - 3));
            byte[] among = [1, 2, .. packed, 3];
            // Offset and length pick the message out of its surroundings: two bytes before it and
            // one after.
            Assert.Equal(content, GzipUtils.DeCompress(among, 2, packed.Length));
        }
        Assert.True(GzipUtils.IsPlainData([0, 0x2F, 0x8B, 8, 0], 1) && !GzipUtils.IsGZipData(null, 1));
        Assert.Throws<InvalidDataException>(() => GzipUtils.DeCompress(new byte[9], 0, 9));
    }
}
