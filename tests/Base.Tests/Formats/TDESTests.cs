/*
 * Checks the TDES class in its two forms: a message encrypted as a whole, and one where only the
 * first 1024 bytes are. Each form goes through arrays, pooled buffers and streams, and the results
 * must agree with each other. The overloads that take a buffer by ref change what the variable
 * holds, so the steps of a test build on one another. The remaining tests cover damaged input, the
 * choice of the key and files.
 */
using System.Security.Cryptography;

namespace Base.Tests.Formats;

public sealed class TDESTests
{
    private static readonly TDES tdes = TDES.Create("青岚谷");

    /// <summary>
    /// Puts two foreign bytes in front and steps over them, so code that reads from the start of
    /// the array instead of the start of the content gives wrong results.
    /// </summary>
    private static BufferFromPool Pooled(byte[] data)
    {
        var buffer = BufferFromPool.Rent("test", 10);
        buffer.Append([7, 7, .. data]);
        buffer.Forward(2);
        return buffer;
    }

    /// <summary>
    /// Padding is always added: 0 bytes become one block of 8, and 11 become 16.
    /// </summary>
    [Theory]
    [InlineData(0, "71e0bba88b44cb9b")]
    [InlineData(11, "f79e392293bf015d86efab65dedce20d")]
    public void Messages_are_what_others_make_with_the_same_key(int length, string encrypted)
    {
        var text = "hello world"u8[..length].ToArray();
        var message = tdes.Encrypt(text);
        Assert.Equal(Convert.FromHexString(encrypted), message);
        Assert.Equal(text, tdes.Decrypt([1, .. message], 1));

        var pooled = Pooled(text);
        tdes.Encrypt(ref pooled);
        Assert.Equal(message, pooled.ToArray);
        Assert.Equal(text, tdes.Decrypt(pooled, 0));
        Assert.Equal(text, tdes.DecryptToPooledBuf("test", pooled, 0, pooled.Size).ToArrayAndDispose());
        // From offset 1 the full size reaches one byte past the end. The refused call leaves the
        // buffer usable for the next step.
        Assert.Equal("MW程序编写错误：DecryptToPooledBuf越界",
            Assert.Throws<Exception>(() => tdes.DecryptToPooledBuf("test", pooled, 1, pooled.Size)).Message);
        tdes.Decrypt(ref pooled);
        Assert.Equal(text, pooled.ToArrayAndDispose());

        Assert.Equal(message, tdes.Encrypt("test", new Trickle(text), 0).ToArrayAndDispose());
        Assert.Equal(text, tdes.DecryptToPooledBuf("test", new Trickle(message), 0).ToArrayAndDispose());
    }

    /// <summary>
    /// The form adds 12 bytes in each row. For 1024 bytes that is a head of 4 and 1032 encrypted
    /// bytes, padding included; byte 1025 follows as it is, which makes 1037.
    /// </summary>
    [Theory]
    [InlineData(0, 12)]
    [InlineData(1024, 1036)]
    [InlineData(1025, 1037)]
    [InlineData(5000, 5012)]
    public void A_long_message_has_only_its_head_encrypted(int size, int packedSize)
    {
        var data = new byte[size];
        new Random(size).NextBytes(data);
        var packed = tdes.EncrytFirst1K(data);
        Assert.Equal(packedSize, packed.Length);
        Assert.Equal(data.Skip(1024), packed[Math.Min(1036, packedSize)..]);
        Assert.Equal(data, tdes.DecryptFirst([5, .. packed], 1));

        var pooled = Pooled(data);
        tdes.EncrytFirst1K(ref pooled);
        Assert.Equal(packed, pooled.ToArray);
        Assert.Equal(data, tdes.DecryptFirst("test", pooled, 0).ToArrayAndDispose());
        // Turns the buffer back into plain data, which the next EncrytFirst needs. The
        // DecryptFirst before it left the buffer encrypted.
        tdes.DecryptFirstAndReturnThis(ref pooled, 0);
        Assert.Equal(data, pooled.ToArray);

        tdes.EncrytFirst(ref pooled, 0);
        using var stream = tdes.CreateDecryptFirstStreamAndReturnThis(ref pooled);
        // The stream has taken over the buffer, so the variable is empty and there is nothing left
        // to dispose through it.
        Assert.Null(pooled.Data);
        Assert.Equal(data, stream.ReadToEnd());
    }

    [Fact]
    public void Damage_is_noticed()
    {
        Assert.Equal("无法解密数据，数据过短", Assert.Throws<Exception>(() => tdes.DecryptFirst(new byte[7], 0)).Message);
        // The head gives the length of the encrypted part. Only 8 bytes follow it, so 9 is already
        // too long, and a negative or huge length must not get through either.
        foreach (var length in new[] { 9, -1, int.MaxValue })
        {
            byte[] message = [.. BitConverter.GetBytes(length), .. new byte[8]];
            Assert.Equal("无法解密数据，数据头不对", Assert.Throws<Exception>(() => tdes.DecryptFirst(message, 0)).Message);
        }
        var pooled = Pooled(new byte[7]);
        Assert.Throws<CryptographicException>(() => tdes.Decrypt(ref pooled));
        // 7 bytes are no whole block. The failed call must leave the buffer at its size.
        Assert.Equal(7, pooled.Size);
        // A wrong key shows only by padding that doesn't fit, which another key could pass by
        // chance. Key and data are fixed, so this outcome doesn't change between runs.
        Assert.Throws<CryptographicException>(() => TDES.Create("other").Decrypt(tdes.Encrypt(new byte[100])));
    }

    [Fact]
    public void It_needs_a_key_and_keeps_the_first()
    {
        var one = new TDES();
        Assert.Equal("程序编写错误：TDESG has not been inited!", Assert.Throws<Mini.KXNullReferenceException>(() => one.Encrypt([1])).Message);
        one.InitIfNot("青岚谷");
        // InitIfNot does nothing once there is a key, while Init replaces it.
        one.InitIfNot("other");
        Assert.Equal(tdes.Encrypt([1]), one.Encrypt([1]));
        one.Init("other");
        Assert.NotEqual(tdes.Encrypt([1]), one.Encrypt([1]));
        // LocalKey holds the same text, so the shared instance must encrypt alike.
        Assert.Equal(tdes.Encrypt([1]), TDES.LocalInstance.Encrypt([1]));
    }

    [Fact]
    public void Whole_files_are_one_message()
    {
        var folder = Directory.CreateTempSubdirectory("formats-tests").FullName;
        var (plain, secret) = (Path.Combine(folder, "plain"), Path.Combine(folder, "secret"));
        File.WriteAllBytes(plain, new byte[100_000]);
        tdes.EncryptRAW(plain, secret);
        Assert.Equal(tdes.Encrypt(new byte[100_000]), File.ReadAllBytes(secret));
        // The missing source must be noticed before the target is touched, since secret is
        // decrypted right after.
        Assert.Throws<FileNotFoundException>(() => tdes.DecryptRAW(plain + "x", secret));
        File.Delete(plain);
        tdes.DecryptRAW(secret, plain);
        Assert.Equal(new byte[100_000], File.ReadAllBytes(plain));
        Directory.Delete(folder, recursive: true);
    }
}
