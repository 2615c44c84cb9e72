namespace Corvane.ResourceManager;

// A mod is loaded after all that it needs. Each call reads the files of the mods anew.
public sealed partial class RequiresInfo
{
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
