namespace Corvane.ResourceManager.Impl;

/// <summary>
/// Bundles with an index that tells which of them holds what, and plain files beside them. The game's own are
/// <see cref="InnerABM"/>; a mod derives a class and says where its files are.
/// </summary>
public partial class AssetBundleManager : ABMAbstract
{
    public AssetBundleManager(string name, bool noLog = false) => (Name, ABMName) = (name, $"ABM[{name}]");

    public static IAssetBundleManager InnerABM => throw new NotSupportedException();

    public string Name { get; }
    public string ABMName { get; set; }

    /// <summary>Short, for file names.</summary>
    public string? ABMNameSimple { get; set; }

    protected virtual string ResourceIndexABName => "kxframework_resourceabindex.bundle";
    protected virtual string ResourceIndexABNameV2 => "kxframework_resourceabindex_v2.bundle";
    protected virtual string ResourceIndexAssetKey => "Assets/BuildSource/NO_SVN_Corvan/resourceindex.bytes";
    protected virtual string ResourceIndexAssetKeyV2 => "Assets/BuildSource/NO_SVN_Corvan/resourceindex_v2.bytes";

    /// <summary>The plain files come in an archive, which is unpacked when the index is read.</summary>
    protected virtual bool UnZipRawRESFromABS => true;

    protected virtual bool IsABExists(string abName) => throw new NotSupportedException();

    /// <summary>The asset lies in a bundle.</summary>
    protected virtual bool NotRawRES(string assetKey) => !assetKey.StartsWith(ModPathHelper.InnerRawAssetKeyRoot, StringComparison.Ordinal);

    protected virtual string RESAssetKeyToRealPath(string assetKey) => throw new NotSupportedException();
    protected virtual IEnumerable<string> EnumAllAssetKeyFromRawResDeployFolder() => throw new NotSupportedException();
}
