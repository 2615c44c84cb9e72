using System.Collections;
using System.Numerics;
using System.Text.Json;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

/// <summary>Saved data that is being loaded: its records by family and id.</summary>
internal sealed class SavedArchive : IDisposable
{
    private readonly Dictionary<string, SavedFamily> families = new(StringComparer.Ordinal);

    public IReadOnlyCollection<SavedFamily> Families => families.Values;
    public IEnumerable<SavedEntry> Entries => families.Values.SelectMany(static one => one.Entries);

    /// <summary>The entries that no object needed.</summary>
    public IEnumerable<SavedEntry> Orphans => Entries.Where(static one => one.Pojo is null);

    public int Count { get; private set; }

    /// <summary>What the records are read from, if that has to be given back.</summary>
    public ReceivedText? Text { get; set; }

    /// <summary>What was passed over.</summary>
    public List<string> Warnings { get; } = [];

    /// <summary>A JSON object of save names and the attributes of each.</summary>
    public static SavedArchive Read(string saved)
    {
        var archive = new SavedArchive();
        try
        {
            ReceivedText.Read(saved, archive);
            return archive;
        }
        catch (JsonException)
        {
            archive.Dispose();
            // The parser that reads everything into hash tables minds less how a text is written.
            return Read(QuillJSONV2Facade.HashtableFromJsonByV2(saved) ?? throw new FormatException("存档数据不是JSON。"));
        }
    }

    /// <summary>Save names and the attributes of each.</summary>
    public static SavedArchive Read(IDictionary saved)
    {
        var archive = new SavedArchive();
        foreach (DictionaryEntry one in saved)
            if (one.Value is not IDictionary record)
                throw new FormatException("存档数据格式不对：{0}".f(one.Key));
            else if (archive.Split((string)one.Key) is var (family, id))
                archive.Add(new SavedByDict(family, id, record));
        return archive;
    }

    /// <summary>A map that counts the records of each family, then family, id and attributes of each record.</summary>
    public static SavedArchive Read(FlxVector saved)
    {
        if (saved.Length % 3 != 1)
            throw new FormatException("FlxVector数据错误");
        var archive = new SavedArchive();
        var (families, known) = (saved[0].AsMap, new HashSet<(string, int)>(saved.Length / 3));
        for (var i = 1; i < saved.Length; i += 3)
            // What was deleted has the id -1.
            if (saved[i + 1].AsInt is >= 0 and var id)
            {
                var family = saved[i].AsString;
                if (families.KeyIndex(family) < 0 || !known.Add((family, id)))
                    throw new FormatException($"存档数据格式不对：{family}:{id}");
                archive.Add(new SavedByFlex(family, id, saved[i + 2].AsMap));
            }
            else
                archive.Warnings.Add("忽略无效数据[{0}]".f(saved[i].AsString));
        return archive;
    }

    /// <summary>Null for a name that is none, and may be passed over.</summary>
    public (string Family, int Id)? Split(string saveName)
    {
        if (SaveNameUtils.SplitSaveName(saveName) is var (type, id))
            return (type, id);
        if (!SPojoConfig.IgnoreInvalidKey)
            throw new FormatException("存档数据KEY格式不对：{0}".f(saveName));
        DefaultLogger.Booter.Warn("存档数据KEY格式不对：{0}", saveName);
        return null;
    }

    public void Add(SavedEntry entry) => Add(entry, FamilyOf(entry.Family));

    public void Add(SavedEntry entry, SavedFamily family)
    {
        family.Add(entry);
        Count++;
    }

    /// <summary>The family of this name, to which a record is about to be added.</summary>
    public SavedFamily FamilyOf(string name)
    {
        if (!families.TryGetValue(name, out var family))
            families[name] = family = new(name);
        return family;
    }

    public SavedEntry? Find(string family, int id) => families.GetValueOrDefault(family)?.Find(id);

    /// <summary>The first record of a family.</summary>
    public SavedEntry? First(string family) => families.GetValueOrDefault(family)?.Entries[0];

    public void Dispose()
    {
        Text?.Dispose();
        Text = null;
    }

    /// <summary>The orphans as saved data.</summary>
    public Hashtable OrphanData()
    {
        var saved = new Hashtable();
        foreach (var one in Orphans)
        {
            var record = new Hashtable();
            for (var i = 0; i < one.Record.Count; i++)
                record[one.Record.Key(i)] = one.Record.IsNull(i) ? null : one.Record.GetString(i);
            saved[one.SaveName] = record;
        }
        return saved;
    }
}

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

/// <summary>A record of an archive.</summary>
internal abstract class SavedEntry(string family, int id)
{
    public string Family => family;
    public int Id => id;
    public string SaveName => SaveNameUtils.GetSaveName(family, id);

    /// <summary>What it says. There are thousands of entries, so each is its own record.</summary>
    public abstract IPojoSaved Record { get; }

    /// <summary>The object that has the record's values, or gets them soon.</summary>
    public Saveable? Pojo { get; set; }

    /// <summary>The record can't become an object.</summary>
    public bool Refused { get; set; }

    /// <summary>Another record, for the <see cref="SavedFamily"/> to find.</summary>
    public SavedEntry? Next { get; set; }
}

/// <summary>The names of the attributes in a record. Records that have the same ones share this, and what the names mean.</summary>
internal sealed class SavedNames(string[] names)
{
    private AttrTypeTable? owner;
    private AttrTypeEx?[] types = [];

    public int Count => names.Length;
    public string this[int i] => names[i];
    public int IndexOf(string name) => Array.IndexOf(names, name);

    /// <summary>The attribute of a class that a name means; null when the class has none of that name.</summary>
    public AttrTypeEx? TypeOf(AttrTypeTable table, int i)
    {
        if (table != owner)
            (owner, types) = (table, TypesOf(table));
        return types[i];
    }

    private AttrTypeEx?[] TypesOf(AttrTypeTable table) => Array.ConvertAll(names, name => table[name] ?? table.Free);
}
