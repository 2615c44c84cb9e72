using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// One line of a mod's "overrides.txt": an asset of its own, and the one that it replaces. "RES/a.png > :/Art/b.png"
/// replaces an asset of the game, "RES/ui/* > owner#other#1/RES/ui/*" all that another mod has in a folder.
/// </summary>
public sealed class OverrideInfo
{
    private const string BundleFolder = "ABS", RawFolder = "RES", AllBelow = "/*";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mod_OverrideInfo");

    /// <param name="s">The path in the mod's own folder.</param>
    /// <param name="bs">What it replaces.</param>
    public OverrideInfo(string s, string bs)
    {
        Short = s.Replace('\\', '/');
        BaseShort = WithSmallName(bs.Replace('\\', '/'));
        BaseFull = BaseShort.StartsWithG(":/") ? "Assets" + BaseShort[1..]
            : BaseShort.StartsWithG(":RES/") ? ModPathHelper.InnerRawAssetKeyRoot + BaseShort[":RES/".Length..]
            : ModPathHelper.AllModAssetKeyRoot + BaseShort;
    }

    public string Short { get; }
    public string BaseShort { get; }

    /// <summary>The key of what is replaced.</summary>
    public string BaseFull { get; }

    /// <summary>Null when that is the game's own.</summary>
    public string? BaseModName => BaseShort.StartsWith(':') ? null : BaseShort.Split('/', 2)[0];

    /// <summary>Whether all assets of a folder are replaced by those of the same names.</summary>
    public bool IsFolder => Short.EndsWithG(AllBelow);

    /// <summary>Nothing when there is no such file.</summary>
    public static IEnumerable<OverrideInfo> Load(string modName, string overrideFile)
    {
        var exists = overrideFile.ExistsAsFile();
        logger.Debug(exists ? "[{0}] Loading..." : "[{0}] 不存在.", overrideFile);
        return exists ? Parse(modName, overrideFile.ReadAllLines()) : [];
    }

    /// <summary>Reads the lines while it is enumerated, and fails at the first one that is wrong.</summary>
    /// <param name="modName">For messages.</param>
    public static IEnumerable<OverrideInfo> Parse(string modName, IEnumerable<string> lines) =>
        from line in ModTextFile.Lines(lines)
        let sides = line.Split('>', 2)
        let own = sides[0].Trim()
        let replaced = sides[^1].Trim()
        where BasicCheckShort(modName, own, replaced)
        select new OverrideInfo(own, replaced);

    /// <summary>The mods whose assets are replaced; whoever replaces them needs them.</summary>
    public static IEnumerable<string> GetRequires(string modName, string overrideFile) =>
        Load(modName, overrideFile).Select(static one => one.BaseModName).Where(StrReadExt.Visible)!;

    /// <summary>Never false: what is wrong is an <see cref="OverrideFormatException"/>.</summary>
    public static bool BasicCheckShort(string modName, string sub, string @base)
    {
        var reason =
            sub.InVisible() ? "Sub路径没有定义"
            : @base.InVisible() ? "Base路径没有定义"
            : sub.Contains(' ') ? "Sub路径中包含空格"
            : @base.Contains(' ') ? "Base路径中包含空格"
            : sub[0] is '/' or '\\' || @base[0] is '/' or '\\' ? "路径不可以以/或者\\开头"
            : sub[^1] is '/' or '\\' || @base[^1] is '/' or '\\' ? "路径不可以以/或者\\结尾"
            : @base is [':', ..] && @base is not ([':', '/' or '\\', ..] or [':', 'R', 'E', 'S', '/' or '\\', ..])
                ? "Base如果是缺省，则路径必须以:/或者:RES/开头"
            : null;
        return reason is null ? true : throw new OverrideFormatException(modName, sub, @base, reason);
    }

    /// <summary>Keys have the name of a mod in lower case, however authors write it.</summary>
    private static string WithSmallName(string path)
    {
        var name = path.Split('/', 2)[0];
        return ModPathHelper.IsValidModName(name) ? name.ToLowerInvariant() + path[name.Length..] : path;
    }

    /// <summary>What only matters to those who put assets in each other's places.</summary>
    internal void CheckPlaces(string modName)
    {
        var reason =
            !Short.StartsWithG(RawFolder) && !Short.StartsWithG(BundleFolder) ? "资源必须在RES或者ABS目录下"
            : IsFolder && !BaseShort.EndsWithG(AllBelow) ? "*必须和*成对"
            : null;
        if (reason is not null)
            throw new OverrideFormatException(modName, Short, BaseShort, reason);
    }
}
