using MLib.Files;
using Texts;

namespace KXFrameWork.ConfigTable.Rows;

/// <summary>Rows as developers write them: a list in a YAML file that is called like their type, with the type's own members.</summary>
public static class RowFiles
{
    /// <param name="changed">
    /// Rows that are there already. One with a key of theirs takes over what isn't written; these may be changed by it.
    /// </param>
    /// <exception cref="InvalidDataException">Has a line for each mistake in any of the files: where it is, in which row and member.</exception>
    public static Dictionary<Type, Dictionary<string, BaseBean>> Read(
        string folder, IEnumerable<Type> types, IReadOnlyDictionary<Type, Dictionary<string, BaseBean>>? changed = null)
    {
        var known = types.Where(static type => type.IsSubclassOf(typeof(BaseBean))).ToDictionary(static type => type.Name);
        var rows = new Dictionary<Type, Dictionary<string, BaseBean>>();
        var problems = new Problems();
        var within = new HashSet<(Type, string)>();
        foreach (var file in Directory.EnumerateFiles(folder, "*.yaml").Order(StringComparer.Ordinal))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (known.TryGetValue(name, out var type))
                rows.Add(type, Read(file, type, problems, within, changed?.GetValueOrDefault(type), isMod: changed is not null));
            else
                problems.Add(new(file), $"there is no row type {name}{Hint.For(known.ContainsKey(name + "Bean") ? name + "Bean" : name, known.Keys)}");
        }
        return problems.All.Count == 0 ? rows : throw new InvalidDataException(string.Join('\n', problems.All));
    }

    private static Dictionary<string, BaseBean> Read(
        string file, Type type, Problems problems, HashSet<(Type, string)> within, Dictionary<string, BaseBean>? changed, bool isMod)
    {
        var rows = new Dictionary<string, BaseBean>();
        var written = TextFile.Read(file, problems);
        if (written is not (null or TextList or TextMap { Items.Count: 0 }))
            problems.Add(written.Place, "a list of rows is expected");
        foreach (var item in (written as TextList)?.Items ?? [])
        {
            var name = $"{type.Name} {((item as TextMap)?.Items.FirstOrDefault().Value as TextScalar)?.Value}";
            if (isMod && (item as TextMap)?.Items.Select(static member => member.Key).FirstOrDefault(member => IsNotForMods(type, member.Value)) is { } taken)
                problems.Add(taken.Place, $"{name}: {taken.Value} isn't for mods, since what players pay, win and keep hangs on it");
            // What a row needs the one that it changes has already.
            var known = changed is not null && new RowReader(new()).Record(type, item, name) is BaseBean { PK.Length: > 0 } named ? changed.GetValueOrDefault(named.PK) : null;
            if (new RowReader(problems, within).Record(type, item, name, known) is not BaseBean row)
                continue;
            if (string.IsNullOrEmpty(row.PK))
                problems.Add(item.Place, $"{name} has no key");
            else if (!rows.TryAdd(row.PK, row))
                problems.Add(item.Place, $"{type.Name} “{row.PK}” stands here for the second time");
            else
                Bind(row, item, name, problems);
        }
        return rows;
    }

    private static bool IsNotForMods(Type type, string member) =>
        type.IsDefined(typeof(NotForModsAttribute), inherit: false) || type.GetField(member)?.IsDefined(typeof(NotForModsAttribute), inherit: false) == true;

    /// <summary>The game does this when it loads the row, and has none at all if one refuses.</summary>
    private static void Bind(BaseBean row, TextValue item, string name, Problems problems)
    {
        if (problems.All.Count > 0)
            return;
        try
        {
            row.InitBind();
        }
        catch (Exception e)
        {
            problems.Add(item.Place, $"{name} can't be used: {e.Message}");
        }
    }
}

/// <summary>Makes the file that the game loads its rows from.</summary>
public static class ShippedRows
{
    /// <summary>Makes the shipped file of the rows that developers write; see <see cref="RowFiles"/>. A mistake leaves the old file.</summary>
    /// <param name="file">"listver_kxframework_cevalues.bytes" among the game's streaming assets.</param>
    /// <param name="changed">The folder with the game's rows, if these change or add some.</param>
    /// <returns>How many rows there are.</returns>
    /// <inheritdoc cref="RowFiles.Read"/>
    public static int Make(CTContext ctc, string folder, string file, string? changed = null)
    {
        var types = (ctc.KnowCTProtobufTypes.Value ?? throw new Exception("程序编写错误：没有绑定IKnowCTProtobufTypes")).GetBaseBeanAllTypesStrictlyOrdered();
        var known = changed is null ? null : RowFiles.Read(changed, types);
        List<BaseBean> rows = [.. RowFiles.Read(folder, types, known).Values.SelectMany(static one => one.Values)];
        Write(ctc, rows, file);
        return rows.Count;
    }

    public static void Write(CTContext ctc, List<BaseBean> rows, string file)
    {
        var packed = KXPackToolEx.DeflateZip_EasyDes(ctc.PBTools.SerializeBeanList(rows, ValueBundleHelperConfig.DefaultSerEC).Rows);
        file.ReplaceBy(stream => stream.Write(packed));
    }
}
