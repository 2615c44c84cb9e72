using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Files that are shipped as they are, or what a patch has put in their place. Keys of other assets go to the resource loader.</summary>
public static class BinaryResourceLoader
{
    private const string _StreamingAssetsPath = "Assets/StreamingAssets/";

    private const int BufferSize = 128 << 10;

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("Bundle");

    public static bool IsInStreamingAssets(string assetKey) => assetKey.StartsWithG(_StreamingAssetsPath);

    /// <summary>Makes a key the name of a shipped file, if it is one.</summary>
    public static bool TryRelativeToStreamingAssets(ref string assetKey)
    {
        if (!IsInStreamingAssets(assetKey))
            return false;
        assetKey = assetKey[_StreamingAssetsPath.Length..];
        return true;
    }

    public static bool IsAssetExistsInStreamingAssets(string assetKey) => IsABExists(NameOf(assetKey));

    /// <param name="abName">The file's name alone.</param>
    public static bool IsABExists(string abName) => File.Exists(HotPatch.GetABFilePath(abName));

    /// <summary>0 for a missing file.</summary>
    public static long AssetSize(string assetKey) => new FileInfo(HotPatch.GetABFilePath(NameOf(assetKey))) is { Exists: true } file ? file.Length : 0;

    /// <summary>Null when there is none.</summary>
    public static byte[]? LoadBinary(string assetKey, bool errorLog)
    {
        if (!TryRelativeToStreamingAssets(ref assetKey))
            return ResourceLoader.LoadBinary(assetKey);
        if (TryPatched(assetKey, out var patched))
            return patched.ReadAllBytes();
        try
        {
            return KXEngineEnv.InStreamingAssetsFolder(assetKey).ReadAllBytes();
        }
        catch (Exception e)
        {
            Missing(assetKey, errorLog, e);
            return null;
        }
    }

    /// <inheritdoc cref="LoadBinary"/>
    public static Stream? LoadBinaryStream(string assetKey, bool errorLog)
    {
        if (!TryRelativeToStreamingAssets(ref assetKey))
            return new MemoryStream(ResourceLoader.LoadBinary(assetKey) ?? throw new FileNotFoundException(assetKey));
        if (TryPatched(assetKey, out var patched))
            return patched.OpenReadStream();
        try
        {
            return KXEngineEnv.InStreamingAssetsFolder(assetKey).OpenReadStream();
        }
        catch (Exception e)
        {
            Missing(assetKey, errorLog, e);
            return null;
        }
    }

    /// <summary>16 bytes, or null for a missing file.</summary>
    public static byte[]? GetAssetMD5(string assetKey)
    {
        using var file = LoadBinaryStream(assetKey, errorLog: true);
        return file is null ? null : MD5.HashData(file);
    }

    /// <summary>As it was shipped, patched or not.</summary>
    public static string ReadStringFromStreamingAssets(string subPath) => KXEngineEnv.InStreamingAssetsFolder(subPath).ReadAllText();

    private static string NameOf(string assetKey)
    {
        Mini.ThrowIfFalse(TryRelativeToStreamingAssets(ref assetKey), "MW编程错误：[{0}] 不是AB包的路径", assetKey);
        return assetKey;
    }

    private static bool TryPatched(string name, [NotNullWhen(true)] out string? path)
    {
        path = HotPatch.TryGetFilePathInPatch(name);
        _Logger.NoTouch().Trace(path is null ? "Loading [{0}] from StreamingAssets." : "Loading [{0}] from HotPatch.", name);
        return path is not null;
    }

    private static void Missing(string name, bool errorLog, Exception e)
    {
        if (errorLog)
            _Logger.NoTouch().ErrorOnce("加载[{0}]失败 {1}", name, e.Message);
        else
            _Logger.NoTouch().Trace("加载[{0}]失败 : {1}", name, e.Message);
    }

    // Shipped files that are packed and encrypted.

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
