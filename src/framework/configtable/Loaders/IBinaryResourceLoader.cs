using System.Security.Cryptography;

namespace KXFrameWork.Interface.IOC;

/// <summary>
/// The packaged files of the program, or what a hot update has put in their place. Their keys begin with
/// "Assets/StreamingAssets/".
/// </summary>
public interface IBinaryResourceLoader
{
    bool IsAssetExistsInStreamingAssets(string assetKey);
    long AssetSize(string assetKey);
    byte[]? LoadBinary(string assetKey, bool errorLog);

    /// <summary>The content of a packed file.</summary>
    Stream? CreateStreamFromCEBinary(string resourceKey);

    /// <param name="md5Hasher">Has seen the packed bytes once the stream is disposed of.</param>
    /// <inheritdoc cref="CreateStreamFromCEBinary(string)"/>
    Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher);
}
