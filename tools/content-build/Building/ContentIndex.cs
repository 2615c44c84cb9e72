using System.Text;

namespace ContentBuild;

/// <summary>
/// Tells the resource loader where each asset is: its key, its bundle, and the bundles that must be open before, those first
/// on which others depend. The loader reads the rows as messages.
/// </summary>
internal static class ContentIndex
{
    public const string Bundle = "kxframework_resourceabindex_v2.bundle", Key = "Assets/BuildSource/NO_SVN_Corvan/resourceindex_v2.bytes";

    private const byte Row = 1, OwnBundle = 2, NeededBundle = 3, AssetKey = 4;

    public static byte[] Of(IReadOnlyList<PackedEntry> entries, Func<string, string> bundleOf)
    {
        var byKey = entries.ToDictionary(entry => entry.Key);
        var index = new MemoryStream();
        var row = new MemoryStream();
        foreach (var entry in entries)
        {
            var own = bundleOf(entry.Key);
            var needed = new List<string>();
            Visit(entry, [], needed);
            row.SetLength(0);
            Write(row, OwnBundle, own);
            foreach (var other in needed.Where(bundle => bundle != own))
                Write(row, NeededBundle, other);
            Write(row, AssetKey, entry.Key);
            Write(index, Row, row.GetBuffer().AsSpan(0, (int)row.Length));
        }
        return index.ToArray();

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

    private static void Write(Stream to, byte member, string text) => Write(to, member, Encoding.UTF8.GetBytes(text));

    private static void Write(Stream to, byte member, ReadOnlySpan<byte> bytes)
    {
        const int sized = 2;
        to.WriteByte((byte)(member << 3 | sized));
        using (var length = new BinaryWriter(to, Encoding.UTF8, leaveOpen: true))
            length.Write7BitEncodedInt(bytes.Length);
        to.Write(bytes);
    }
}
