/*
 * Turns a folder of YAML files into tables of rows, by type and then by key. The outer Read
 * matches each file name to a type, and the inner one parses the file as a list of that type and
 * checks the keys. The first mistake ends the whole read, so there is never a partial result.
 */
using YamlDotNet.Core;

namespace KXFrameWork.ConfigTable.Rows;

/// <summary>Rows as developers write them: a list in a YAML file that is called like their type, with the type's own members.</summary>
public static class RowFiles
{
    /// <exception cref="InvalidDataException">Names the file, the line and what is wrong there.</exception>
    public static Dictionary<Type, Dictionary<string, BaseBean>> Read(string folder, IEnumerable<Type> types)
    {
        // Matched by the bare name, case included; two types with the same name in different
        // namespaces make this throw.
        var known = types.Where(static type => type.IsSubclassOf(typeof(BaseBean))).ToDictionary(static type => type.Name);
        var rows = new Dictionary<Type, Dictionary<string, BaseBean>>();
        // A fixed order, so that of several bad files the same one is reported each time.
        foreach (var file in Directory.EnumerateFiles(folder, "*.yaml").Order(StringComparer.Ordinal))
        {
            if (!known.TryGetValue(Path.GetFileNameWithoutExtension(file), out var type))
                throw new InvalidDataException($"{file}: there is no such type of rows");
            rows.Add(type, Read(file, type));
        }
        return rows;
    }

    private static Dictionary<string, BaseBean> Read(string file, Type type)
    {
        System.Collections.IEnumerable list;
        try
        {
            // An empty file gives null, which counts as a table without rows.
            list = (System.Collections.IEnumerable?)YamlRecords.Read(File.ReadAllText(file), typeof(List<>).MakeGenericType(type)) ?? Array.Empty<BaseBean>();
        }
        catch (YamlException e)
        {
            // The inner exception, if there is one, says what went wrong with the value; the outer
            // one gives the line.
            throw new InvalidDataException($"{file}({e.Start.Line}): {(e.InnerException ?? e).Message}", e);
        }
        var byKey = new Dictionary<string, BaseBean>();
        foreach (BaseBean row in list)
        {
            // Catches rows whose PK is null as well as those that turn a missing key into "".
            if (string.IsNullOrEmpty(row.PK))
                throw new InvalidDataException($"{file}: row {byKey.Count + 1} has no key");
            if (!byKey.TryAdd(row.PK, row))
                throw new InvalidDataException($"{file}: two rows have the key “{row.PK}”");
        }
        return byKey;
    }
}
