namespace Corvane.ResourceManager;

/// <summary>Which other mods a mod needs.</summary>
public sealed class RequiresInfo(string modName, IEnumerable<string> requires)
{
    public string ModName => modName;

    /// <summary>The mods that the mod names itself, each once.</summary>
    public IReadOnlyList<string> RequireMods { get; } = [.. requires.Distinct(StringComparer.Ordinal)];

    /// <summary>With those that they need in turn. Known once all mods were read together.</summary>
    public IReadOnlySet<string> AllRequireMods => Found ?? throw new Exception($"Mod[{ModName}].AllRequireMods尚未计算");

    public string Mod => ModName;
    public string Requires => string.Join(',', RequireMods);
    public string AllRequires => string.Join(',', AllRequireMods);

    internal IReadOnlySet<string>? Found { get; set; }

    // A mod is loaded after all that it needs. Each call reads the files of the mods anew.

    /// <inheritdoc cref="ReadAllRequires(IEnumerable{string})"/>
    public static List<RequiresInfo> ReadAllRequires() => ReadAllRequires(ModPathHelper.AllModNamesRuntime);

    /// <summary>What each of the mods needs; it has to be among them.</summary>
    public static List<RequiresInfo> ReadAllRequires(IEnumerable<string> selectedMods) =>
        Connect([.. selectedMods.Select(static name => new ModAgent(name).Requires)]);

    /// <summary>The mods, in lower case, each behind those that it needs; otherwise they stay as they are.</summary>
    public static List<string> AutoOrderMods4RuntimeLoad(IEnumerable<string> selectedMods) => Order(ReadAllRequires(selectedMods));

    /// <summary>Fails with a <see cref="ModOrderException"/> when a mod stands before one that it needs.</summary>
    public static void CheckRequiresForRuntimeLoad(IEnumerable<string> selectedMods)
    {
        var mods = ReadAllRequires(selectedMods);
        for (var i = 0; i < mods.Count; i++)
        {
            if (mods.Skip(i + 1).FirstOrDefault(later => mods[i].AllRequireMods.Contains(later.ModName)) is { } required)
                throw new ModOrderException(required.ModName, mods[i].ModName);
        }
    }

    internal static List<RequiresInfo> Connect(List<RequiresInfo> mods)
    {
        var byName = mods.ToDictionary(static one => one.ModName, StringComparer.Ordinal);
        foreach (var mod in mods)
            RequireFinder.FindAllRequires(byName, mod, []);
        return mods;
    }

    internal static List<string> Order(List<RequiresInfo> mods)
    {
        for (var i = 0; i < mods.Count;)
        {
            var mod = mods[i];
            var last = mods.FindLastIndex(other => mod.AllRequireMods.Contains(other.ModName));
            if (last > i)
            {
                mods.RemoveAt(i);
                mods.Insert(last, mod);
            }
            else
            {
                i++;
            }
        }
        return [.. mods.Select(static one => one.ModName)];
    }
}

/// <summary>Follows requirements from mod to mod.</summary>
public static class RequireFinder
{
    /// <summary>Everything that a mod needs, directly or through others.</summary>
    /// <param name="path">The mods that led here, for finding circles.</param>
    public static IReadOnlySet<string> FindAllRequires(IReadOnlyDictionary<string, RequiresInfo> mods, RequiresInfo info, List<string> path)
    {
        // A mod whose requirements were followed to their ends is in no circle, whatever leads to it this time.
        if (info.Found is not null)
            return info.Found;
        if (path.FindIndex(info.RequireMods.Contains) is >= 0 and var circle)
            throw new CircularRequireException([.. path[circle..], info.ModName, path[circle]]);

        path.Add(info.ModName);
        var all = new HashSet<string>(info.RequireMods, StringComparer.Ordinal);
        foreach (var name in info.RequireMods)
        {
            var required = mods.GetValueOrDefault(name) ?? throw new ModMissingException(info.ModName, name);
            all.UnionWith(FindAllRequires(mods, required, path));
        }
        path.RemoveAt(path.Count - 1);
        return info.Found = all;
    }
}

/// <summary>Mods need each other in a circle, so none of them can be the first.</summary>
public sealed class CircularRequireException(params string[] mods) : Exception($"循环引用异常 [{string.Join(" > ", mods)}]")
{
    /// <summary>The way round, back to where it began.</summary>
    public IReadOnlyList<string> Mods => mods;
}

/// <summary>A mod needs another one that isn't there.</summary>
public sealed class ModMissingException(string mod, string reqMod) : Exception($"Mod[{mod}]需要的Mod[{reqMod}]不存在")
{
    public string Mod => mod;
    public string ReqMod => reqMod;
}

/// <summary>A mod stands before one that it needs.</summary>
public sealed class ModOrderException(string modBase, string modSub) : Exception($"[{modSub}]不应该[{modBase}]前面加载")
{
    public string ModBase => modBase;
    public string ModSub => modSub;
}
