using System.Diagnostics;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Which assets a project has, for editors that take them from there. Looking through all of it is slow, so the result is kept.</summary>
public sealed partial class FileSysAssetFinderEditor : FileSysAssetFinder
{
    private const string TemplateFiles = "*.prefab";

    private static readonly HashSet<string> noAssets =
        new([".cs", ".js", ".meta", ".tpsheet"], StringComparer.OrdinalIgnoreCase);

    private static bool warned;

    private FileSysAssetFinderEditor() { }

    /// <param name="file">Seen from the project, which itself may well be in a hidden folder.</param>
    public static bool IsRealResourceFile(string file) => ModAgent.IsResourceFile(file) && !noAssets.Contains(file.Ext());

    /// <param name="path">A folder or a file.</param>
    /// <param name="skipFilter">Which keys to leave out.</param>
    public static string[] EnumAllAssetKeys(string path, Func<string, bool>? skipFilter = null)
    {
        IEnumerable<string> keys =
            path.ExistsAsFolder() ? path.GetAllFiles().Select(static file => KeyOf(file.FullName)).Where(IsRealResourceFile)
            : path.ExistsAsFile() ? [KeyOf(path)]
            : [];
        return [.. keys.Where(key => skipFilter?.Invoke(key) != true)];
    }

    public static IEnumerable<string> EnumAllAssetKeys(IEnumerable<string> assetPaths) =>
        assetPaths.SelectMany(static path => EnumAllAssetKeys(path));

    public static IEnumerable<string> EnumAllPrefabAssetKeys(string path) =>
        path.GetFiles(TemplateFiles, SearchOption.AllDirectories).Select(static file => KeyOf(file.FullName));

    /// <summary>All that the game itself has.</summary>
    public static IEnumerable<string> GetAllDefaultAssets()
    {
        var keys = EnumAllAssetKeys(ModPathHelper.InnerRawAssetKeyRoot).AsEnumerable();
        if (ModFacade4App.InnerPrefabSearchPaths is { } templates)
            keys = keys.Concat(templates.SelectMany(EnumAllPrefabAssetKeys));
        else
            KXUtils.LogWarning("没有配置 [ModFacade4App.InnerPrefabSearchPaths].");
        if (ModFacade4App.InnerAbFolderDict is { } bundles)
            keys = keys.Concat(EnumAllAssetKeys(bundles.Values));
        else
            KXUtils.LogWarning("没有配置 [ModFacade4App.InnerAbFolderDict].");
        return keys;
    }

    /// <summary>As <see cref="GetAllDefaultAssets"/>, but looked for again only when the last time was long ago.</summary>
    public static List<string> GetAllDefaultAssetsCached()
    {
        var disabled = "data/KXConfigTable/DisableFileSysResourceIndexCache".ExistsAsFile();
        if (disabled && !warned)
        {
            warned = true;
            Mini.Info("<color=red>当前禁用文件资源系统缓存，可能会引起运行缓慢</color>");
        }
        if (!disabled && AssetIndexInfo.ReadKeys() is { } known)
        {
            KXUtils.LogWarning("文件资源索引信息从缓存中读取。");
            return known;
        }
        var clock = Stopwatch.StartNew();
        var keys = AssetIndexInfo.Keep(static () => [.. GetAllDefaultAssets()]);
        KXUtils.LogWarning("文件资源索引重建，耗时{0:n3}秒", clock.Elapsed.TotalSeconds);
        return keys;
    }

    private static string KeyOf(string file) => ModPathHelper.GetAssetKeyFromRealPath(file.FullPathG());
}
