using System.Collections;
using System.Text.Json;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

/// <summary>Saved data that is being loaded: its records by family and id.</summary>
internal sealed class SavedArchive
{
    private readonly Dictionary<string, Dictionary<int, SavedEntry>> families = new(StringComparer.Ordinal);

    public IEnumerable<SavedEntry> Entries => families.Values.SelectMany(static one => one.Values);

    /// <summary>Those that no object needed.</summary>
    public IEnumerable<SavedEntry> Orphans => Entries.Where(static one => one.Pojo is null);

    public int Count { get; private set; }

    /// <summary>What was passed over.</summary>
    public List<string> Warnings { get; } = [];

    /// <summary>A JSON object of save names and the attributes of each.</summary>
    public static SavedArchive Read(string saved)
    {
        var archive = new SavedArchive();
        try
        {
            SavedByText.Read(saved, archive);
            return archive;
        }
        catch (JsonException)
        {
            // The parser that reads everything into hash tables minds less how a text is written.
            return Read(QuillJSONV2Facade.HashtableFromJsonByV2(saved) ?? throw new FormatException("存档数据不是JSON。"));
        }
    }

    /// <summary>Save names and the attributes of each.</summary>
    public static SavedArchive Read(IDictionary saved)
    {
        var archive = new SavedArchive();
        foreach (DictionaryEntry one in saved)
            if (one.Value is IDictionary record)
                archive.Add((string)one.Key, new SavedByDict(record));
            else
                throw new FormatException("存档数据格式不对：{0}".f(one.Key));
        return archive;
    }

    /// <summary>A map that counts the records of each family, then family, id and attributes of each record.</summary>
    public static SavedArchive Read(FlxVector saved)
    {
        if (saved.Length % 3 != 1)
            throw new FormatException("FlxVector数据错误");
        var archive = new SavedArchive();
        for (var i = 1; i < saved.Length; i += 3)
            // What was deleted has the id -1.
            if (saved[i + 1].AsInt is >= 0 and var id)
                archive.Add(saved[i].AsString, id, new SavedByFlex(saved[i + 2].AsMap));
            else
                archive.Warnings.Add("忽略无效数据[{0}]".f(saved[i].AsString));
        return archive;
    }

    public void Add(string saveName, IPojoSaved record)
    {
        if (SaveNameUtils.SplitSaveName(saveName) is var (family, id))
            Add(family, id, record);
        else if (SPojoConfig.IgnoreInvalidKey)
            DefaultLogger.Booter.Warn("存档数据KEY格式不对：{0}", saveName);
        else
            throw new FormatException("存档数据KEY格式不对：{0}".f(saveName));
    }

    public SavedEntry? Find(string family, int id) => families.GetValueOrDefault(family)?.GetValueOrDefault(id);

    /// <summary>The first record of a family.</summary>
    public SavedEntry? First(string family) => families.GetValueOrDefault(family)?.Values.FirstOrDefault();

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

    private void Add(string family, int id, IPojoSaved record)
    {
        families.GetOrAdd(family)[id] = new(family, id, record);
        Count++;
    }
}
