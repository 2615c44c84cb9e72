namespace Corvane.ResourceManager;

// Which assets there are.
public static partial class ResourceLoader
{
    private static readonly string[]
        TextExts = [".txt", ".html", ".htm", ".xml", ".json", ".csv", ".yaml"],
        BinExts = [".bytes"];

    /// <summary>Only while it runs.</summary>
    public static bool ExistPath(string path) => Running.ContainsPathKey(path);

    public static IEnumerable<string> GetAllAssets(Func<string, bool> condition) => Manager.GetAllAssets(condition);

    /// <summary>The keys in a folder whose file has one of the extensions.</summary>
    /// <param name="topOnly">Without those in the folders below.</param>
    public static string[] GetAllAssetsInFolder(string assetFolder, bool topOnly, params string[] filterExt) =>
        [.. Manager.GetAllAssetsInFolder(assetFolder, topOnly, filterExt)];

    /// <summary>As <see cref="GetAllAssetsInFolder"/>, without an array. The caller disposes of the list.</summary>
    public static KXPooledListT<string> GetAllAssetsInFolderPL(string owner, string assetFolder, bool topOnly, params string[] filterExt)
    {
        var list = KXPooledList.Create<string>(owner);
        foreach (var key in Manager.GetAllAssetsInFolder(assetFolder, topOnly, filterExt))
            list.Add(key);
        return list;
    }

    public static string[] GetAllTextAssetPathsInFolder(string assetFolder, bool topOnly) => GetAllAssetsInFolder(assetFolder, topOnly, TextExts);
    public static string[] GetAllBinAssetPathsInFolder(string assetFolder, bool topOnly) => GetAllAssetsInFolder(assetFolder, topOnly, BinExts);

    /// <summary>Each text is read when the sequence comes to it.</summary>
    public static IEnumerable<KeyValuePair<string, string?>> GetAllTextsInFolder(string assetFolder, bool topOnly) =>
        GetAllTextAssetPathsInFolder(assetFolder, topOnly).Select(static key => KeyValuePair.Create(key, LoadText(key)));

    public static KeyValuePair<string, byte[]?>[] GetAllBinsInFolder(string assetFolder, bool topOnly) =>
        [.. GetAllBinAssetPathsInFolder(assetFolder, topOnly).Select(static key => KeyValuePair.Create(key, LoadBinary(key)))];

    /// <summary>A folder was loaded, for those who trace it.</summary>
    private static void TraceFolder(string format, string what, string assetFolder, bool topOnly, int count, LoadClock clock)
    {
        if (assetLogger.IsTraceEnabled)
            assetLogger.Trace(format, what, assetFolder, topOnly ? "根目录" : "所有目录", count, clock.Cost, clock.Frames);
    }
}
