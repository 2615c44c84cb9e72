using System.Text;
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

/// <summary>Managers as text, for developers.</summary>
public static class IABMUtils
{
    /// <summary>A line for each, with those below it indented.</summary>
    public static string DumpStruct(IAssetBundleManager abm)
    {
        var text = new StringBuilder();
        DumpStruct(abm, text, 0);
        return text.ToString();
    }

    public static void DumpStruct(IAssetBundleManager abm, StringBuilder sb, int level)
    {
        sb.Append('\t', level).Append(abm.ABMName);
        if (abm is IAssetManagerHasRootFolder { RootFolder: var folder })
            sb.Append(" [").Append(folder).Append("]\r\n");
        else
            sb.AppendLine();
        foreach (var child in abm.Children ?? [])
            DumpStruct(child, sb, level + 1);
    }

    public static IEnumerable<AssetUsageInfo> GetUsageInfo(IAssetBundleManager abm)
    {
        var own = abm is IAssetManagerHasUsageInfo { CachedCountDict: var cached, CreatedLoadedCountDict: var loaded } known
            ? cached.Keys.Union(loaded.Keys).Select(key => new AssetUsageInfo(key, loaded.GetValueOrDefault(key), cached.GetValueOrDefault(key), known.IsAlive(key)))
            : [];
        return own.Concat((abm.Children ?? []).SelectMany(GetUsageInfo));
    }

    public static void DumpUsageInfo(IAssetBundleManager abm, string file)
    {
        using var writer = File.CreateText(file);
        DumpUsageInfo(abm, writer);
    }

    /// <summary>What was loaded most comes first.</summary>
    public static void DumpUsageInfo(IAssetBundleManager abm, TextWriter writer)
    {
        foreach (var info in GetUsageInfo(abm).Order(Comparer<AssetUsageInfo>.Create(CompareTo)))
            writer.WriteLine("{0,6} {1,6} {2} {3}".f(info.LoadCreatCount, info.CacheCount, info.AliveStr, info.Key));
    }

    public static int CompareTo(AssetUsageInfo a, AssetUsageInfo b) =>
        b.LoadCreatCount.CompareTo(a.LoadCreatCount) is not 0 and var byLoads ? byLoads
        : b.CacheCount.CompareTo(a.CacheCount) is not 0 and var byHits ? byHits
        : string.CompareOrdinal(a.Key, b.Key);

    /// <summary>How often an asset was loaded, and how often somebody had it already.</summary>
    public readonly record struct AssetUsageInfo(string Key, int LoadCreatCount, int CacheCount, bool? Alive)
    {
        public string AliveStr => Alive switch { true => "*", false => " ", null => "?" };
    }
}

public static class AssetLoaderInnerExtension
{
    /// <summary>The keys in a folder whose file has one of the extensions.</summary>
    /// <param name="topOnly">Without those in the folders below.</param>
    public static List<string> GetAllAssetsInFolder(this IAssetLoaderInner loader, string assetFolder, bool topOnly, params ReadOnlySpan<string> filterExt)
    {
        var folder = assetFolder.AddDirEndSlash();
        var found = new List<string>();
        loader.GetAllAssets(folder, found);
        var kept = 0;
        for (var i = 0; i < found.Count; i++)
        {
            if ((!topOnly || found[i].AsSpan(folder.Length).IndexOf('/') < 0) && HasOne(found[i], filterExt))
                found[kept++] = found[i];
        }
        found.RemoveRange(kept, found.Count - kept);
        return found;
    }

    private static bool HasOne(string key, ReadOnlySpan<string> extensions)
    {
        foreach (var extension in extensions)
        {
            if (key.EndsWith(extension, StringComparison.Ordinal))
                return true;
        }
        return false;
    }
}
