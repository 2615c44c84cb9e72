using System.Security.Cryptography;

namespace Corvane.ResourceManager;

/// <summary>Gives the libraries below this one what patches have changed.</summary>
public sealed class BinaryResourceLoaderExtern : SingletonI<BinaryResourceLoaderExtern, IBinaryResourceLoader>, IBinaryResourceLoader
{
    public bool IsAssetExistsInStreamingAssets(string assetKey) => BinaryResourceLoader.IsAssetExistsInStreamingAssets(assetKey);
    public long AssetSize(string assetKey) => BinaryResourceLoader.AssetSize(assetKey);
    public byte[]? LoadBinary(string assetKey, bool errorLog) => BinaryResourceLoader.LoadBinary(assetKey, errorLog);
    public Stream? CreateStreamFromCEBinary(string resourceKey) => BinaryResourceLoader.CreateStreamFromCEBinary(resourceKey);

    public Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher) =>
        BinaryResourceLoader.CreateStreamFromCEBinary(resourceKey, out md5Hasher);
}
