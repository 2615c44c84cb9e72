using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// The layout of a bundle file: a head, the packed entries one behind the other, and the table that says where they are.
/// Table and entries carry checksums.
/// </summary>
internal sealed record BundleTable(string Name, IReadOnlyList<BundleTable.Entry> Entries)
{
    public const int HeadSize = 24;

    /// <summary>In bytes, without a key.</summary>
    private const int SmallestEntry = 22;

    /// <summary>A bundle begins with it; another layout has another number.</summary>
    public static ReadOnlySpan<byte> Mark => "Bundle 1"u8;

    internal sealed record Entry(string Key, EntryKind Kind, long Offset, int Length, int SettingsLength, uint Checksum);

    /// <summary>The table with the head that leads to it.</summary>
    public (byte[] Head, byte[] Table) Write(long offset)
    {
        var table = new MemoryStream();
        using (var to = new BinaryWriter(table, Encoding.UTF8, leaveOpen: true))
        {
            to.Write(Name);
            to.Write(Entries.Count);
            foreach (var entry in Entries)
            {
                to.Write(entry.Key);
                to.Write((byte)entry.Kind);
                to.Write(entry.Offset);
                to.Write(entry.Length);
                to.Write(entry.SettingsLength);
                to.Write(entry.Checksum);
            }
        }
        var bytes = table.ToArray();
        var head = new byte[HeadSize];
        Mark.CopyTo(head);
        MemoryMarshal.Write(head.AsSpan(8), in offset);
        MemoryMarshal.Write(head.AsSpan(16), bytes.Length);
        MemoryMarshal.Write(head.AsSpan(20), Sum(bytes));
        return (head, bytes);
    }

    /// <summary>Reads from a file or from memory; throws when it is no whole bundle.</summary>
    public static BundleTable Read(long length, Func<long, int, byte[]> read)
    {
        if (length < HeadSize || read(0, HeadSize) is not { } head || !head.AsSpan().StartsWith(Mark))
            throw new InvalidDataException("it is no bundle");
        var offset = MemoryMarshal.Read<long>(head.AsSpan(8));
        var size = MemoryMarshal.Read<int>(head.AsSpan(16));
        if (size < 0 || offset < HeadSize || offset > length - size)
            throw new InvalidDataException("its end is missing");
        var table = read(offset, size);
        if (Sum(table) != MemoryMarshal.Read<uint>(head.AsSpan(20)))
            throw new InvalidDataException("its table is damaged");
        using var from = new BinaryReader(new MemoryStream(table), Encoding.UTF8);
        var name = from.ReadString();
        var count = from.ReadInt32();
        if (count < 0 || count > size / SmallestEntry)
            throw new InvalidDataException("its table is damaged");
        var entries = new Entry[count];
        for (var i = 0; i < entries.Length; i++)
        {
            var entry = entries[i] = new(from.ReadString(), (EntryKind)from.ReadByte(), from.ReadInt64(), from.ReadInt32(), from.ReadInt32(), from.ReadUInt32());
            // Whoever reads it makes room first.
            if (entry.Offset < HeadSize || entry.Length < 0 || entry.Offset > length - entry.Length || entry.SettingsLength < 0 || entry.SettingsLength > entry.Length)
                throw new InvalidDataException($"{entry.Key} lies outside of it");
        }
        return new(name, entries);
    }

    /// <param name="sum">That of what lies before.</param>
    public static uint Sum(ReadOnlySpan<byte> bytes, uint sum = uint.MaxValue)
    {
        foreach (var eight in MemoryMarshal.Cast<byte, ulong>(bytes))
            sum = BitOperations.Crc32C(sum, eight);
        foreach (var one in bytes[(bytes.Length & ~7)..])
            sum = BitOperations.Crc32C(sum, one);
        return sum;
    }
}

/// <summary>How an entry of a bundle is packed.</summary>
internal enum EntryKind : byte
{
    /// <summary>A file as it is, for <see cref="AssetKinds"/> to read, behind what authors set on the assets made of it.</summary>
    File,
    Asset,
    Template,
    Scene,
}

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
