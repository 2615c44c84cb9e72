namespace Corvane.ResourceManager;

/// <summary>How mods are named, and where they lie.</summary>
public static partial class ModPathHelper
{
    public const string AllModAssetKeyRoot = "Assets/ZelUser.Mod/";

    /// <summary>Plain files of the game itself.</summary>
    public const string InnerRawAssetKeyRoot = "Assets/ZelUser.RES/";

    public const string InnerRawAssetZipFileKey = "Assets/StreamingAssets/kxframework_res.bytes";
    public const string SelfOverrideABName = "kxframework_overrides.bytes";

    /// <summary>Stands for the game's own content.</summary>
    public const string InnerModName = "";

    /// <summary>The mod that a key belongs to, or <see cref="InnerModName"/>. Allocates nothing.</summary>
    public static string GetModNameFromAssetKey(string assetKey) => InnerModName;

    /// <summary>All mods of this machine, each after those it requires.</summary>
    public static List<string> AllModNamesRuntimeAutoOrdered() => [];
}
