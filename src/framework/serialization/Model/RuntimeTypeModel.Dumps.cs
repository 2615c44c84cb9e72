using System.Text;

namespace KXProtoBuf;

// Texts for those who look into a model. Those with a file write it into the temp folder and give its path.
public sealed partial class RuntimeTypeModel
{
    /// <summary>The types that were asked for, with their keys.</summary>
    public string DumpKnownKeys() => Save("PBKnownKeys.txt", knownKeys
        .OrderBy(static one => one.Key.GetNameForSortG(), StringComparer.Ordinal)
        .Select(static one => $"\t{one.Value,3}\t{one.Key.GetSourceName()}"));

    public string DumpTypes() => Save("PBTypes.txt", types
        .Select(static one => one.Type)
        .OrderBy(static one => one.GetNameForSortG(), StringComparer.Ordinal)
        .Select(static one => one.GetSourceName()));

    public string DumpSersToFile() => Save("PBSers.txt", [DumpSers()]);

    /// <summary>The trees of nodes, each message type once.</summary>
    public string DumpSers(Predicate<Type>? filter = null)
    {
        var text = new StringBuilder();
        var shown = new HashSet<IProtoSerializer>(ReferenceEqualityComparer.Instance);
        foreach (var one in types.Where(one => filter is null || filter(one.Type))
            .OrderBy(static one => one.Type.GetNameForSortG(), StringComparer.Ordinal))
            Append(one.Serializer, 0);
        return text.ToString();

        void Append(IProtoSerializer node, int level)
        {
            text.Append('\t', level).AppendLine((node as IHasSimpleInfo)?.SimpleInfo ?? node.GetType().GetSourceName());
            if (shown.Add(node) && node is IHasSubSerializers parent)
                foreach (var child in parent.SubSerializers)
                    Append(child, level + 1);
        }
    }

    private static string Save(string name, IEnumerable<string> lines)
    {
        var path = PlatformAware.InTemp(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines);
        return path;
    }
}
