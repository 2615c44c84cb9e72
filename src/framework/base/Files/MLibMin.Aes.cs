using System.Security.Cryptography;
using MLib.Files;

namespace MLib;

public static partial class MLibMin
{
    // An encrypted file is nothing but the AES text of a whole file: whoever reads it has to know key and IV.

    /// <param name="cache">Any buffer, through which the file is copied.</param>
    public static void AesEncryp(string src, string dst, byte[] key, byte[] iv, byte[] cache)
    {
        using var aes = Aes.Create();
        using var encryptor = aes.CreateEncryptor(key, iv);
        using var source = src.OpenReadStream();
        dst.ReplaceBy(file =>
        {
            using var encrypted = new CryptoStream(file, encryptor, CryptoStreamMode.Write);
            source.DumpTo(encrypted, cache);
        });
    }

    /// <param name="keyiv">In hexadecimal digits.</param>
    /// <inheritdoc cref="AesEncryp(string, string, byte[], byte[], byte[])"/>
    public static void AesEncryp(string src, string dst, (string Key, string IV) keyiv, byte[] cache) =>
        AesEncryp(src, dst, keyiv.Key.HexToByteArray(), keyiv.IV.HexToByteArray(), cache);

    /// <param name="buffer">Gets the content if the file fits, and can so be used again and again.</param>
    /// <param name="cache">Any other buffer, through which the file is copied.</param>
    /// <returns>The buffer, or a new one, and how much of it is filled.</returns>
    public static (byte[] Data, int Length) AesDecryp(string file, byte[] buffer, byte[] key, byte[] iv, byte[] cache)
    {
        using var aes = Aes.Create();
        using var decryptor = aes.CreateDecryptor(key, iv);
        using var source = file.OpenReadStream();
        if (buffer.Length < source.Length)
            buffer = new byte[source.Length];
        using var decrypted = new CryptoStream(source, decryptor, CryptoStreamMode.Read);
        return (buffer, (int)decrypted.DumpTo(new MemoryStream(buffer), cache));
    }

    /// <param name="keyiv">In hexadecimal digits.</param>
    /// <inheritdoc cref="AesDecryp(string, byte[], byte[], byte[], byte[])"/>
    public static (byte[] Data, int Length) AesDecryp(string file, byte[] buffer, (string Key, string IV) keyiv, byte[] cache) =>
        AesDecryp(file, buffer, keyiv.Key.HexToByteArray(), keyiv.IV.HexToByteArray(), cache);

    /// <inheritdoc cref="AesDecryp(string, byte[], byte[], byte[], byte[])"/>
    public static Task<(byte[] Data, int Length)> AesDecrypAsync(string file, byte[] buffer, byte[] key, byte[] iv, byte[] cache) =>
        Task.Run(() => AesDecryp(file, buffer, key, iv, cache));

    /// <inheritdoc cref="AesDecryp(string, byte[], ValueTuple{string, string}, byte[])"/>
    public static Task<(byte[] Data, int Length)> AesDecrypAsync(
        string file, byte[] buffer, (string Key, string IV) keyiv, byte[] cache) =>
        Task.Run(() => AesDecryp(file, buffer, keyiv, cache));
}
