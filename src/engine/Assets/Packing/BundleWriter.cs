using System.Security.Cryptography;

namespace Engine;

/// <summary>Writes a bundle file; the same entries in the same order give the same bytes. What has several keys is stored once.</summary>
internal sealed class BundleWriter
{
    private readonly Stream to;
    private readonly string name;
    private readonly List<BundleTable.Entry> entries = [];
    private readonly Dictionary<string, long> places = [];

    public BundleWriter(Stream to, string name)
    {
        (this.to, this.name) = (to, name);
        to.Write(new byte[BundleTable.HeadSize]);
    }

    public void Add(string key, EntryKind kind, byte[] packed, byte[]? settings = null)
    {
        var bytes = settings is null ? packed : [.. settings, .. packed];
        var sum = Convert.ToHexString(SHA256.HashData(bytes));
        if (places.TryAdd(sum, to.Position))
            to.Write(bytes);
        entries.Add(new(key, kind, places[sum], bytes.Length, settings?.Length ?? 0, BundleTable.Sum(bytes)));
    }

    public void Finish()
    {
        var (head, table) = new BundleTable(name, entries).Write(to.Position);
        to.Write(table);
        to.Position = 0;
        to.Write(head);
    }
}
