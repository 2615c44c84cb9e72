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

/// <summary>
/// How the game moves and removes assets of its own: "Assets/New/ > Assets/Old/" offers what is in one folder under the keys of
/// another, "> Assets/Gone/" removes all keys that begin so.
/// </summary>
public sealed class SelfOverrideInfo
{
    private readonly List<(string Sub, string Base)> moved = [];
    private readonly List<string> removed = [];

    public SelfOverrideInfo(string file)
    {
        foreach (var line in ModTextFile.Lines(file.ReadAllLines(), "--"))
        {
            var sides = line.Split('>', 2);
            var (sub, @base) = (sides[0].Trim(), sides[^1].Trim());
            if (sub.Length > 0)
            {
                Mini.ThrowIfTrue(InValidPath(sub) || InValidPath(@base), "override文件定义有误 [{0}] [{1} > {2}]", file, sub, @base);
                moved.Add((sub, @base));
            }
            else
            {
                Mini.ThrowIfFalse(@base.StartsWithG("Assets/"), "override文件定义有误 [{0}] [> {1}]", file, @base);
                removed.Add(@base);
            }
        }
    }

    /// <param name="toReplace">The key under which it is offered instead, if there is one.</param>
    public void Check(string path, out bool deleted, out string? toReplace)
    {
        deleted = removed.Exists(path.StartsWithG);
        toReplace = !deleted && moved.FindLast(one => path.StartsWithG(one.Sub)) is { Sub: not null } last ? last.Base + path[last.Sub.Length..] : null;
    }

    /// <summary>The key of a folder.</summary>
    public static bool ValidPath(string p) => p.StartsWithG("Assets/") && p.EndsWith('/') && !p.Contains('\\');

    public static bool InValidPath(string p) => !ValidPath(p);
}

/// <summary>The texts in which authors describe a mod: one thing a line, and comments.</summary>
internal static class ModTextFile
{
    /// <summary>What stands in the lines, without comments and blank ones.</summary>
    public static IEnumerable<string> Lines(IEnumerable<string> lines, string comment = "//") =>
        lines.Select(line => (line.IndexOf(comment, StringComparison.Ordinal) is >= 0 and var end ? line[..end] : line).Trim())
            .Where(static line => line.Length > 0);
}

/// <summary>A line in a mod's list of replaced assets that can't be understood.</summary>
public sealed class OverrideFormatException(string modName, string @short, string baseShort, string reason)
    : Exception($"Mod[{modName}]的Override定义错误：[{@short}]>[{baseShort}] [{reason}]")
{
    public string ModName => modName;
    public string Short => @short;
    public string BaseShort => baseShort;
    public string Reason => reason;
}

public sealed class AssetNotFoundException(string modName, string shortKey) : Exception($"在MOD[{modName}]中找不到资源 [{shortKey}]")
{
    public string ModName => modName;
    public string ShortKey => shortKey;
}
