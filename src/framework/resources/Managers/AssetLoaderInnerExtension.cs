/*
 * Filters the keys that a loader lists for a folder by extension, in place in one list; with no
 * extension given the result is empty.
 */
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

public static class AssetLoaderInnerExtension
{
    /// <summary>The keys in a folder whose file has one of the extensions.</summary>
    /// <param name="topOnly">Without those in the folders below.</param>
    public static List<string> GetAllAssetsInFolder(this IAssetLoaderInner loader, string assetFolder, bool topOnly, params ReadOnlySpan<string> filterExt)
    {
        var folder = assetFolder.AddDirEndSlash();
        var found = new List<string>();
        loader.GetAllAssets(folder, found);
        // Never runs ahead of i, so overwriting loses no key that is still to be read.
        var kept = 0;
        for (var i = 0; i < found.Count; i++)
        {
            // The key less its folder tells the depth: for ui/, ui/a/b.png leaves a/b.png, whose
            // slash drops it when topOnly is set.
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
