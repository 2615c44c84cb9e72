using MLib.Files;

namespace Corvane.ResourceManager;

// The keys of what is in it.
public sealed partial class ModAgent
{
    private Dictionary<string, ResourceABPair> Index => field ??= ABIndexLoader.Do($"Mod[{NameInDefaultConfig ?? "NA"}/{ModName}]",
        ResourceABIndexABName, ResourceIndexAssetKey, ResourceABIndexABNameV2, ResourceIndexAssetKeyV2, IsAbExistsInDeploy, GetABPathInDeploy);

    /// <summary>The keys below a folder of the mod: "RES/ui/", or "ABS/ui/" for what is in bundles.</summary>
    public List<string> SearchByFolder(string assetFolderShort) =>
        assetFolderShort.StartsWithG("RES") ? SearchByFolderInFileSys(assetFolderShort)
        : assetFolderShort.StartsWithG("ABS") ? SearchByFolderInABS(assetFolderShort)
        : throw new Exception("MW编程错误：SearchByFolder(shortKey不以RES和ABS开头)");

    /// <summary>Nothing when the folder is missing or can't be read.</summary>
    public List<string> SearchByFolderInFileSys(string assetFolderShort)
    {
        var folder = InRoot(assetFolderShort);
        if (!folder.ExistsAsFolder())
        {
            logger.Debug("文件系统资源 [{0}] 不存在。", assetFolderShort);
            return [];
        }
        try
        {
            List<string> keys =
            [
                .. folder.GetAllFiles().Select(file => Root.GetRelativePath(file.FullName)).Where(IsResourceFile)
                    .Select(path => AssetKeyRoot + path),
            ];
            logger.Debug("[{0}] 在文件系统中共找到了 {1}个资源 [{2}]", assetFolderShort, keys.Count, folder);
            return keys;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Fatal(e, "枚举目录时异常 [{0}]", folder);
            return [];
        }
    }

    /// <summary>What the mod's index has there.</summary>
    public List<string> SearchByFolderInABS(string assetFolderShort)
    {
        if (RunInSrc)
            return SearchByFolderInFileSys(assetFolderShort);
        var folder = AssetKeyRoot + assetFolderShort;
        List<string> keys = [.. Index.Keys.Where(key => key.StartsWithG(folder))];
        logger.Debug("[{0}] [{1}] 在资源索引文件中共找到了 {2}个资源", ModName, assetFolderShort, keys.Count);
        return keys;
    }

    /// <param name="path">In the mod's folder: "RES/a.png".</param>
    internal bool Has(string path) => path.StartsWithG("ABS") && !RunInSrc ? Index.ContainsKey(AssetKeyRoot + path) : InRoot(path).ExistsAsFile();

    /// <summary>Reads the index, once, and fails when it is damaged, or leads out of the mod.</summary>
    public void TryLoadResourceIndex()
    {
        foreach (var bundle in Index.Values.SelectMany(static pair => pair.AllABNames).Distinct())
            Mini.ThrowIfFalse(PathOf(bundle).IsSubOf(ABSDeployRoot), "Mod[{0}]的AB包[{1}]不在它的目录之内", ModName, bundle);
    }

    /// <summary>All that the mod has where it is authored.</summary>
    public List<string> EnumAllAssetKeysInSrc()
    {
        KXEngineEnv.ThrowInNotInEditor("EnumAllAssetKeysInSrc");
        return [.. FileSysAssetFinderEditor.EnumAllAssetKeys([ABSSrcRoot!, RESSrcRoot!])];
    }

    /// <summary>Hidden files and what editors keep beside assets are none.</summary>
    /// <param name="file">Seen from the mod's folder, which itself may well be in a hidden one.</param>
    public static bool IsResourceFile(string file) =>
        !file.StartsWith('.') && !file.Contains("/.", StringComparison.Ordinal) && !file.Contains("\\.", StringComparison.Ordinal)
        && !Path.GetExtension(file).Equals(".meta", StringComparison.OrdinalIgnoreCase)
        && !Path.GetFileName(file).Equals("_kx_new_ab.txt", StringComparison.OrdinalIgnoreCase);

    /// <summary>The file of a key that leads to no bundle.</summary>
    public string GetNonABSAssetRealPath(string assetKey)
    {
        Mini.ThrowIfFalse(assetKey.StartsWithG(AssetKeyRoot) && !assetKey.StartsWithG(ABSKeyRoot), "MW编程错误");
        return InRoot(assetKey[AssetKeyRoot.Length..]);
    }

    /// <summary>A mod may name any path, and reaches none outside its folder.</summary>
    private string InRoot(string path)
    {
        var full = Root.Sub(path);
        Mini.ThrowIfFalse(full.IsSubOf(Root), "Mod[{0}]的路径[{1}]不在它的目录之内", ModName, path);
        return full;
    }
}
