using System.Collections;

namespace MLib;

public static partial class CollectionExts
{
    // For reading, by people: tables and lists in each other, as in { a='['1', '2']' }.

    public static string ToStringG(this Hashtable table) =>
        $"{{ {string.Concat(table.Cast<DictionaryEntry>().Select(one => $"{one.Key}='{one.Value!.ToStringG()}' "))}}}";

    public static string ToStringG(this IList list) =>
        $"[{string.Join(", ", list.Cast<object>().Select(one => $"'{one.ToStringG()}'"))}]";

    public static string ToStringG(this object obj) => obj switch
    {
        Hashtable table => table.ToStringG(),
        IList list => list.ToStringG(),
        _ => obj.ToString()!,
    };
}
