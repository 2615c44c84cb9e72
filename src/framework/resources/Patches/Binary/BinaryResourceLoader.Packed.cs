using System.Security.Cryptography;
using MLib.Files;

namespace Corvane.ResourceManager;

// Shipped files that are packed and encrypted.
public static partial class BinaryResourceLoader
{
    private const int BufferSize = 128 << 10;

    public static bool DisableBufferedStream { get; set; }

    /// <summary>The content of a packed file; null when there is none.</summary>
    public static Stream? CreateStreamFromCEBinary(string resourceKey) => Unpack(Open(resourceKey));

    /// <param name="resourceKey">The file.</param>
    /// <param name="md5Hasher">Has seen the packed bytes once the stream is disposed of.</param>
    /// <inheritdoc cref="CreateStreamFromCEBinary(string)"/>
    public static Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher)
    {
        md5Hasher = null;
        if (Open(resourceKey) is not { } file)
            return null;
        md5Hasher = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        return Unpack(new HashingStream(file, md5Hasher));
    }

    /// <summary>As the other, but reads the whole file first.</summary>
    /// <param name="resourceKey">The file.</param>
    /// <param name="md5Hasher">Has seen the packed bytes.</param>
    public static Stream? CreateStreamFromCEBinary_BufferSrc(string resourceKey, out IncrementalHash? md5Hasher)
    {
        MustBePacked(resourceKey);
        md5Hasher = null;
        if (LoadBinary(resourceKey, errorLog: true) is not { } bytes)
            return null;
        md5Hasher = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        using (ExeTimer.GetEnd("配置表Hash", _Logger))
            md5Hasher.AppendData(bytes);
        return Unpack(new MemoryStream(bytes), isBuffered: true);
    }

    public static byte[] LoadCEBinary(string resourceKey)
    {
        MustBePacked(resourceKey);
        var packed = LoadBinary(resourceKey, errorLog: true) ?? throw new FileNotFoundException(resourceKey);
        return KXPackToolEx.AutoDeFile(packed) ?? throw new InvalidDataException("[{0}]解密加载失败".f(resourceKey));
    }

    /// <summary>For tools: encrypts data into the file of that path, which <see cref="LoadDeDES"/> reads once it is shipped.</summary>
    public static void DESSave(byte[] data, string resourceKey) => resourceKey.WriteAllBytes(TDES.I.Encrypt(data));

    public static byte[] LoadDeDES(string resourceKey) =>
        TDES.I.Decrypt(LoadBinary(resourceKey, errorLog: true) ?? throw new FileNotFoundException(resourceKey));

    /// <summary>For tools: packs a file as one that is shipped.</summary>
    public static void SaveCEBinary(string srcFile, string resourceKey)
    {
        Mini.ThrowIfFalse(IsInStreamingAssets(resourceKey), "ZipBinaryToStreamingAssets: resourceKey必须以[Assets/StreamingAssets]开头");
        KXPackToolEx.DeflateZip_EasyDes(srcFile, resourceKey);
    }

    /// <summary>For developers, with the tables that were shipped.</summary>
    public static void TestStreamMD5() => KXCryptoStream.SelfTest(
        LoadBinary(_StreamingAssetsPath + KXEngineEnv.CEValuesABNameListVer, errorLog: true) ?? throw new FileNotFoundException(KXEngineEnv.CEValuesABNameListVer));

    private static Stream? Open(string resourceKey)
    {
        MustBePacked(resourceKey);
        return LoadBinaryStream(resourceKey, errorLog: true);
    }

    private static Stream? Unpack(Stream? file, bool isBuffered = false)
    {
        if (file is null)
            return null;
        try
        {
            return new DeKXIconzipStream(new DeEasyDesStream(isBuffered || DisableBufferedStream ? file : new BufferedStream(file, BufferSize)));
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    private static void MustBePacked(string resourceKey) =>
        Mini.ThrowIfFalse(IsInStreamingAssets(resourceKey), "LoadCEBinary: resourceKey必须以[Assets/StreamingAssets]开头");
}
