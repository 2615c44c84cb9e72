using System.Diagnostics;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Which assets there are as plain files.</summary>
public class FileSysAssetFinder
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Asset");

    protected FileSysAssetFinder() { }

    public static bool IsResourceFile(string file) => true;

    /// <summary>The game's own, as they were unpacked. Nothing when they can't be listed.</summary>
    public static IEnumerable<string> EnumAllAssetKeyFromDefaultRawResDeployFolder()
    {
        var root = ModPathHelper.InnerRESDeployRoot;
        try
        {
            return root.GetAllFiles().Select(file => ModPathHelper.InnerRawAssetKeyRoot + root.GetRelativePath(file.FullName));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Fatal(e, "枚举目录时异常 [{0}]", root);
            return [];
        }
    }
}

/// <summary>Which assets a project has, for editors that take them from there. Looking through all of it is slow, so the result is kept.</summary>
public sealed class FileSysAssetFinderEditor : FileSysAssetFinder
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

    /// <summary>When the kept list of assets was made, and of which folders.</summary>
    public sealed class AssetIndexInfo
    {
        private static readonly TimeSpan lasts = TimeSpan.FromHours(3);

        public static string InfoFilePath { get; } = KXEngineEnv.DebugPath.Sub("FileSysIndexInfo.json");
        public static string IndexFilePath { get; } = KXEngineEnv.DebugPath.Sub("FileSysIndex.json");

        /// <summary>In universal time.</summary>
        public long CreatedTicks { get; set; }

        public List<string>? InnerPrefabSearchPaths { get; set; }
        public List<string>? InnerABPaths { get; set; }

        private static AssetIndexInfo Now => new()
        {
            CreatedTicks = DateTime.UtcNow.Ticks,
            InnerPrefabSearchPaths = ModFacade4App.InnerPrefabSearchPaths?.ToList(),
            InnerABPaths = ModFacade4App.InnerAbFolderDict?.Values.ToList(),
        };

        /// <summary>Other folders are searched now.</summary>
        public bool Changed()
        {
            var now = Now;
            return !Same(InnerPrefabSearchPaths, now.InnerPrefabSearchPaths) || !Same(InnerABPaths, now.InnerABPaths);
        }

        public static void ClearCacheFile()
        {
            IndexFilePath.Delete();
            InfoFilePath.Delete();
            KXUtils.Log("清理FileSys资源索引文件完成。");
        }

        /// <summary>Null when there are none that still hold.</summary>
        internal static List<string>? ReadKeys() =>
            Read<AssetIndexInfo>(InfoFilePath) is { } info && DateTime.UtcNow.Ticks - info.CreatedTicks <= lasts.Ticks && !info.Changed()
                ? Read<List<string>>(IndexFilePath)
                : null;

        internal static List<string> Keep(Func<List<string>> find)
        {
            // An old list mustn't pass for the new one while that is made.
            IndexFilePath.Delete();
            InfoFilePath.WriteAllText(KXJsonFacade.ToJson(Now));
            var keys = find();
            IndexFilePath.WriteAllText(KXJsonFacade.ToJson(keys));
            return keys;
        }

        /// <summary>What can't be read counts as missing.</summary>
        private static T? Read<T>(string file) where T : class =>
            Mini.DefaultOnException(null, () => file.TryReadAllText() is { } json ? KXJsonFacade.FromJson<T>(json) : null);

        private static bool Same(List<string>? a, List<string>? b) => (a ?? []).ToHashSet(StringComparer.Ordinal).SetEquals(b ?? []);
    }
}
