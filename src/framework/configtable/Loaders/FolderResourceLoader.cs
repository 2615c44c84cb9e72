/*
 * Maps resource keys to files in one folder, or to a replacement from elsewhere with the same
 * name. Every access goes through PathOf, which checks the key's prefix and picks the path. Bytes
 * are returned as stored, while streams are unpacked by PackedFile, which can feed the raw bytes
 * to an MD5 hasher on the way.
 */
using System.Security.Cryptography;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Packaged files that simply lie in a folder, for programs without hot updates.</summary>
/// <param name="newer">Files elsewhere that take the place of those of their names.</param>
public sealed class FolderResourceLoader(string folder, IEnumerable<string>? newer = null) : IBinaryResourceLoader
{
    private const string Root = "Assets/StreamingAssets/";

    /// <summary>
    /// Built once, at construction. Two files with the same name make ToDictionary throw, even if
    /// their folders differ.
    /// </summary>
    private readonly Dictionary<string, string> newerByName = (newer ?? []).ToDictionary(static file => Path.GetFileName(file));

    public bool IsAssetExistsInStreamingAssets(string assetKey) => PathOf(assetKey).ExistsAsFile();
    /// <summary>
    /// A missing file counts as size 0, not as an error.
    /// </summary>
    public long AssetSize(string assetKey) => new FileInfo(PathOf(assetKey)) is { Exists: true } file ? file.Length : 0;
    public Stream? CreateStreamFromCEBinary(string resourceKey) => Open(resourceKey, null);

    public byte[]? LoadBinary(string assetKey, bool errorLog)
    {
        if (PathOf(assetKey).SafeReadAllBytes() is { } bytes)
            return bytes;
        if (errorLog)
            DefaultLogger.One.Error("加载[{0}]失败", assetKey);
        return null;
    }

    public Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher)
    {
        var hasher = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        var stream = Open(resourceKey, hasher);
        // The hasher is handed out only together with a stream, so both are null when the file is
        // missing.
        md5Hasher = stream is null ? null : hasher;
        return stream;
    }

    private static Stream? OpenIf(string path, IncrementalHash? hasher) => path.ExistsAsFile() ? PackedFile.Open(path, hasher) : null;
    private Stream? Open(string resourceKey, IncrementalHash? hasher) => OpenIf(PathOf(resourceKey), hasher);

    private string PathOf(string assetKey)
    {
        Mini.ThrowIfFalse(assetKey.StartsWithG(Root), "MW编程错误：[{0}] 不是AB包的路径", assetKey);
        // "Assets/StreamingAssets/a.bytes" is looked up as "a.bytes". A key with a subfolder keeps
        // it, as in "sub/a.bytes", and so matches no bare file name. A replacement wins without a
        // check that it exists; there is no falling back to the folder.
        return newerByName.GetValueOrDefault(assetKey[Root.Length..]) ?? folder.Sub(assetKey[Root.Length..]);
    }
}

internal static class PackedFile
{
    private const int BufferSize = 131_072;

    /// <summary>The content of a packed file.</summary>
    /// <param name="md5Hasher">Gets the packed bytes.</param>
    public static Stream Open(string path, IncrementalHash? md5Hasher = null)
    {
        Stream file = path.OpenReadStream(BufferSize);
        try
        {
            // Hashing sits next to the file, so the hash covers the packed bytes, before either
            // decoding step.
            return new DeKXIconzipStream(new DeEasyDesStream(md5Hasher is null ? file : new HashingStream(file, md5Hasher)));
        }
        catch
        {
            // Without a finished chain the caller has nothing to dispose of, so the file handle is
            // closed here.
            file.Dispose();
            throw;
        }
    }
}
