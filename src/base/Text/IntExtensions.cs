/*
 * Shortens texts to names: MD5ShortG hashes the UTF-8 bytes, and To62 writes each half of the 16
 * byte digest in base 62.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace MLib;

public static class IntExtensions
{
    private const string Digits62 = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    /// <summary>A short name for any text: its digest in at most 22 letters and digits.</summary>
    public static string MD5ShortG(this string text)
    {
        Span<byte> digest = stackalloc byte[MD5.HashSizeInBytes];
        MD5.HashData(Encoding.UTF8.GetBytes(text), digest);
        return To62(BinaryPrimitives.ReadUInt64LittleEndian(digest))
            + To62(BinaryPrimitives.ReadUInt64LittleEndian(digest[8..]));
    }

    private static string To62(ulong number)
    {
        // Eleven digits are enough for any ulong, as 62 to the 11th exceeds 2 to the 64th.
        Span<char> digits = stackalloc char[11];
        var at = digits.Length;
        // Fills from the end, lowest digit first: 62 gives '0', then '1', so "10". Testing last
        // lets 0 give "0".
        do
        {
            digits[--at] = Digits62[(int)(number % 62)];
            number /= 62;
        }
        while (number != 0);
        return new string(digits[at..]);
    }
}
