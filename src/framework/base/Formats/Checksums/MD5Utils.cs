using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace MLib;

/// <summary>MD5 as 32 lower-case hexadecimal digits, which tell whether files are the same. No protection against forgery.</summary>
public static class MD5Utils
{
    private static long cost;

    /// <summary>What the process has spent here so far, the time of all threads together.</summary>
    public static TimeSpan MD5Cost => Stopwatch.GetElapsedTime(0, Volatile.Read(ref cost));

    public static string Encrypt(byte[] buffer)
    {
        Mini.ThrowNullIf(buffer, "Encrypt(buffer)，buffer不应该为null");
        return Timed(buffer, static one => MD5.HashData(one));
    }

    /// <summary>The sum of what is left of the stream.</summary>
    public static string Encrypt(Stream inputStream)
    {
        Mini.ThrowNullIf(inputStream, "Encrypt(inputStream)，inputStream不应该为null");
        return Timed(inputStream, MD5.HashData);
    }

    public static string Encrypt(string str)
    {
        Mini.ThrowNullIf(str, "Encrypt(str)，str不应该为null");
        return Timed(str, static one => MD5.HashData(Encoding.UTF8.GetBytes(one)));
    }

    public static string GetMD5WithFilePath(string filePath)
    {
        try
        {
            using var file = File.OpenRead(filePath);
            return Encrypt(file);
        }
        catch (Exception e)
        {
            throw new Exception("GetMD5HashFromFile() fail.", e);
        }
    }

    private static string Timed<T>(T data, Func<T, byte[]> hash)
    {
        var start = Stopwatch.GetTimestamp();
        try { return Convert.ToHexStringLower(hash(data)); }
        finally { Interlocked.Add(ref cost, Stopwatch.GetTimestamp() - start); }
    }
}
