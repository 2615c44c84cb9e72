using System.Security.Cryptography;
using MLib.Files;

namespace MLib;

/// <summary>What works before loggers and services exist.</summary>
public static class MLibMin
{
    public static IMLibBasicSupport MLibBasicSupport => PlatformImpl.Host.BasicSupport;
    public static IMLibSupport MLibSupport => PlatformImpl.Host.Support;

    /// <summary>Debug lines without a logger are written, too.</summary>
    public static bool DebugOut { get; set; }

    /// <summary>Trace lines without a logger are written, too.</summary>
    public static bool TraceOut { get; set; }

    // Texts are written as they stand, braces included.

    public static void Info(string msg) => MLibBasicSupport.Info(msg);
    public static void Warn(string msg) => MLibBasicSupport.Warn(msg);
    public static void Error(string msg) => MLibBasicSupport.Error(msg);

    public static void SafeInfo(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Info(msg);
        else
            Info(msg);
    }

    public static void SafeWarn(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Warn(msg);
        else
            Warn(msg);
    }

    /// <param name="ex">Stays out of the line.</param>
    public static void SafeError(this IKXLogger? logger, Exception? ex, string msg)
    {
        if (logger is not null)
            logger.Error(msg);
        else
            Error(msg);
    }

    public static void SafeDebug(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Debug(msg);
        else if (DebugOut)
            Info(msg);
    }

    public static void SafeTrace(this IKXLogger? logger, string msg)
    {
        if (logger is not null)
            logger.Trace(msg);
        else if (TraceOut)
            Info(msg);
    }

    /// <summary>Null while there are no loggers.</summary>
    public static IKXLogger? TryGetLogger(string name) => KXLoggerHolder.I?.Get(name);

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
