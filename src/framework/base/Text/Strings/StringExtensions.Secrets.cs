using System.Security.Cryptography;

namespace MLib;

public static partial class StringExtensions
{
    public static string CreateHashSha256(this string? val) => SHA256.HashData(Hashed(val)).ToHex(isA: false);
    public static string CreateHashSha512(this string? val) => SHA512.HashData(Hashed(val)).ToHex(isA: false);

    /// <summary>For short texts that this device alone is to read.</summary>
    /// <param name="key">The name of a key pair, which is made at the first use.</param>
    public static string Encrypt(this string stringToEncrypt, string key)
    {
        using var pair = DeviceKeys.Open(key);
        return BitConverter.ToString(pair.Encrypt(stringToEncrypt.ToUtf8BytesG(), RSAEncryptionPadding.OaepSHA256));
    }

    public static string Decrypt(this string stringToDecrypt, string key)
    {
        using var pair = DeviceKeys.Open(key);
        var bytes = Convert.FromHexString(stringToDecrypt.RemoveChars('-'));
        return pair.Decrypt(bytes, RSAEncryptionPadding.OaepSHA256).FromUtf8BytesG();
    }

    private static byte[] Hashed(string? val) => val.NullOrEmpty() ? throw new ArgumentException("val") : val.ToBytes();
}
