namespace ContentBuild;

/// <summary>Which bundle a key goes into: the one with the longest folder that holds it.</summary>
internal sealed class BundleMap
{
    /// <summary>Beside the "Assets" folder: the name of each bundle with its folder, or a list of folders.</summary>
    public const string File = "bundles.yaml";

    private readonly List<(string Folder, string Bundle)> folders = [];

    public BundleMap(TextValue? text, Problems problems)
    {
        foreach (var (name, value) in (text as TextMap)?.Items ?? [])
        {
            if (name.Value != name.Value.ToLowerInvariant())
                problems.Add(name.Place, $"{name.Value}: the names of bundles are lower-case");
            foreach (var folder in value is TextList list ? list.Items : [value])
            {
                if (folder is TextScalar { Value: var path })
                    folders.Add((ContentSource.FullKey(path).TrimEnd('/'), name.Value));
            }
        }
        folders.Sort((a, b) => b.Folder.Length.CompareTo(a.Folder.Length));
    }

    /// <summary>The file name of the bundle.</summary>
    public string For(string key)
    {
        foreach (var (folder, bundle) in folders)
        {
            if (key.StartsWith(folder, StringComparison.Ordinal) && (key.Length == folder.Length || key[folder.Length] == '/'))
                return $"{bundle}.bundle";
        }
        return "other.bundle";
    }
}
