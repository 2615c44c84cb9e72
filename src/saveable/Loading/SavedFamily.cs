namespace KXFrameWork.SPojo;

/// <summary>The records of a family in an archive.</summary>
internal sealed class SavedFamily(string name)
{
    private readonly List<SavedEntry> entries = [];
    private Dictionary<int, SavedEntry>? byId;

    public string Name => name;
    public IReadOnlyList<SavedEntry> Entries => entries;

    public void Add(int id, IPojoSaved record) => entries.Add(new(name, id, record));

    /// <summary>Made when all records are there, so that it never has to grow.</summary>
    public SavedEntry? Find(int id)
    {
        if (byId is null)
        {
            byId = new(entries.Count);
            foreach (var one in entries)
                byId[one.Id] = one;
        }
        return byId.GetValueOrDefault(id);
    }
}
