using System.Text;

namespace ContentBuild;

/// <summary>
/// Tells loaders where each asset is: a line with its key, its bundle, and the bundles that must be open before, those first
/// on which others depend.
/// </summary>
internal static class ContentIndex
{
    public const string File = "index.txt";

    public static string Of(IReadOnlyList<PackedEntry> entries, Func<string, string> bundleOf)
    {
        var byKey = entries.ToDictionary(entry => entry.Key);
        var text = new StringBuilder();
        foreach (var entry in entries)
        {
            var own = bundleOf(entry.Key);
            var needed = new List<string>();
            Visit(entry, [], needed);
            text.Append(entry.Key).Append('\t').Append(own).Append('\t').AppendJoin(',', needed.Where(bundle => bundle != own)).Append('\n');
        }
        return text.ToString();

        void Visit(PackedEntry entry, HashSet<string> seen, List<string> needed)
        {
            // Assets may refer to each other in a circle.
            if (!seen.Add(entry.Key))
                return;
            foreach (var link in entry.Links)
            {
                if (byKey.TryGetValue(link, out var other))
                    Visit(other, seen, needed);
            }
            var bundle = bundleOf(entry.Key);
            if (!needed.Contains(bundle))
                needed.Add(bundle);
        }
    }
}
