namespace Corvane.ResourceManager;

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
