namespace Engine;

/// <summary>Writes a bundle file; the same entries in the same order give the same bytes.</summary>
internal sealed class BundleWriter
{
    private readonly Stream to;
    private readonly string name;
    private readonly List<BundleTable.Entry> entries = [];

    public BundleWriter(Stream to, string name)
    {
        (this.to, this.name) = (to, name);
        to.Write(new byte[BundleTable.HeadSize]);
    }

    public void Add(string key, EntryKind kind, byte[] packed, byte[]? settings = null)
    {
        var bytes = settings is null ? packed : [.. settings, .. packed];
        entries.Add(new(key, kind, to.Position, bytes.Length, settings?.Length ?? 0, BundleTable.Sum(bytes)));
        to.Write(bytes);
    }

    public void Finish()
    {
        var (head, table) = new BundleTable(name, entries).Write(to.Position);
        to.Write(table);
        to.Position = 0;
        to.Write(head);
    }
}
