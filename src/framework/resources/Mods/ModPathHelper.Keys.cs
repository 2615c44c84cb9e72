/*
 * Sorts asset keys by their beginnings and builds or takes apart the keys and bundle names of
 * mods. GetAssetType decides by prefix what a key refers to, and CanBeLoadedAsBytes builds on its
 * answer. Both it and GetModNameFromAssetKey let ModOf cut a mod's key into name and path. The two
 * methods that start from real paths run only in an editor.
 */
using System.Collections.Frozen;
using MLib.Files;

namespace Corvane.ResourceManager;

// A key of a mod is "Assets/ZelUser.Mod/", its name, and the path in its folder.
public static partial class ModPathHelper
{
    public const string AllModAssetKeyRoot = "Assets/ZelUser.Mod/";
    public const string InnerRawAssetKeyRoot = "Assets/ZelUser.RES/";

    public const string InnerRawAssetZipABName = "kxframework_res.bytes";
    public const string InnerRawAssetZipFileKey = "Assets/StreamingAssets/" + InnerRawAssetZipABName;
    public const string InnerVirtualAssetsABName = "kxframework_virtual_assets.bytes";
    public const string InnerVirtualAssetDescFileKey = "Assets/StreamingAssets/" + InnerVirtualAssetsABName;
    public const string SelfOverrideABName = "kxframework_overrides.bytes";
    public const string InnerSelfOverrideFile = "Assets/Corvane.Application/Interface/overrides.txt";

    internal const string BundleFolder = "ABS/", RawFolder = "RES/";

    /// <summary>
    /// Compared ordinally, so entries must be in lower case; CanBeLoadedAsBytes lowers the
    /// extension before it looks here.
    /// </summary>
    private static readonly FrozenSet<string> TextAssetExts =
        FrozenSet.Create(StringComparer.Ordinal, ".txt", ".html", ".htm", ".xml", ".bytes", ".json", ".csv", ".yaml", ".fnt");

    public static KXAssetType GetAssetType(string assetKey)
    {
        // Must come before the general "Assets/" test below, which this prefix would also pass,
        // giving InnerAB.
        if (assetKey.StartsWithG(InnerRawAssetKeyRoot))
            return KXAssetType.InnerRES;
        if (!assetKey.StartsWithG(AllModAssetKeyRoot))
            return assetKey.StartsWithG("Assets/") ? KXAssetType.InnerAB : KXAssetType.None;
        // The folder names are matched with their case: "ABS/ui/a.png" gives ModAB, "abs/ui/a.png"
        // gives ModOther. A key with nothing after the root has no mod and gives None.
        return ModOf(assetKey, out var path).IsWhiteSpace() ? KXAssetType.None
            : path.StartsWith(BundleFolder, StringComparison.Ordinal) ? KXAssetType.ModAB
            : path.StartsWith(RawFolder, StringComparison.Ordinal) ? KXAssetType.ModRES
            : KXAssetType.ModOther;
    }

    /// <summary>
    /// Only what comes out of a bundle depends on its extension; raw and other mod files pass with
    /// any.
    /// </summary>
    public static bool CanBeLoadedAsBytes(string assetKey) => GetAssetType(assetKey) switch
    {
        KXAssetType.None => false,
        KXAssetType.InnerAB or KXAssetType.ModAB => TextAssetExts.Contains(assetKey.Ext().ToLowerInvariant()),
        _ => true,
    };

    public static string GetAssetKeyRoot(string modName) => $"{AllModAssetKeyRoot}{modName}/";

    /// <summary>The mod of a key, always as the same string; <see cref="InnerModName"/> for what belongs to none.</summary>
    public static string GetModNameFromAssetKey(string assetKey)
    {
        if (!assetKey.StartsWithG(AllModAssetKeyRoot))
            return InnerModName;
        var mod = ModOf(assetKey, out _);
        return IsValidModName(mod) ? mod.ToStrInterned() : InnerModName;
    }

    /// <summary>The key of a file among the project's assets.</summary>
    public static string GetAssetKeyFromRealPath(string realPath)
    {
        KXEngineEnv.ThrowInNotInEditor("ModFacade.GetAssetKeyFromRealPath");
        // Separators are unified first, or the prefix test would refuse a Windows path.
        var key = ProjectRoot.GetRelativePath(realPath).Replace('\\', '/');
        Mini.ThrowIfFalse(key.StartsWithG("Assets/"), "MW编程错误，无法获取AssetKey [{0}]/[{1}]/[{2}]", key, realPath, ProjectRoot);
        return key;
    }

    /// <summary>The bundle of a folder where a mod is authored: ABS/ui/icons gives "ab#cd#1.0_ui_icons".</summary>
    public static string GetABNameFromRealPath(string realPath)
    {
        KXEngineEnv.ThrowInNotInEditor("ModFacade.GetABNameFromRealPath");
        // Lowered before the search, so that "/ABS" is found. "ab#cd#1.0/abs/ui/icons" has it at
        // 9; removing four characters leaves "ab#cd#1.0/ui/icons".
        var path = AllModSrcRoot.GetRelativePath(realPath).ToLowerInvariant().Replace('\\', '/');
        var at = path.IndexOf("/abs", StringComparison.Ordinal);
        return (at < 0 ? path : path.Remove(at, "/abs".Length)).Replace('/', '_');
    }

    /// <param name="path">What follows in the mod's folder; empty when the key ends with the name.</param>
    private static ReadOnlySpan<char> ModOf(string modKey, out ReadOnlySpan<char> path)
    {
        // Callers must have checked the prefix, since it is skipped by length alone. Both results
        // are slices of the key, without a copy.
        var rest = modKey.AsSpan(AllModAssetKeyRoot.Length);
        var end = rest.IndexOf('/');
        path = end < 0 ? [] : rest[(end + 1)..];
        return end < 0 ? rest : rest[..end];
    }
}
