using System.Numerics;

namespace KXFrameWork.SPojo;

/// <summary>The records of a family in an archive.</summary>
internal sealed class SavedFamily(string name)
{
    private readonly List<SavedEntry> entries = [];

    // Chains of those whose ids end alike. Ids are dense, so most chains are short; a dictionary would be three times as large.
    private SavedEntry?[]? byId;

    public string Name => name;
    public IReadOnlyList<SavedEntry> Entries => entries;

    /// <summary>The names in the record that was read last. The next one mostly has the same.</summary>
    public SavedNames Names { get; set; } = new([]);

    public void Add(SavedEntry entry) => entries.Add(entry);

    public SavedEntry? Find(int id)
    {
        byId ??= Index();
        var entry = byId[id & (byId.Length - 1)];
        while (entry is not null && entry.Id != id)
            entry = entry.Next;
        return entry;
    }

    private SavedEntry?[] Index()
    {
        var index = new SavedEntry?[BitOperations.RoundUpToPowerOf2((uint)entries.Count)];
        foreach (var one in entries)
        {
            ref var first = ref index[one.Id & (index.Length - 1)];
            (one.Next, first) = (first, one);
        }
        return index;
    }
}
