using System.Diagnostics.CodeAnalysis;

namespace Corvane.ResourceManager;

public static class TempExt
{
    /// <summary>Either may be missing.</summary>
    [return: NotNullIfNotNull(nameof(collection))]
    public static ICollection<T>? SafeAddRangeTTT<T>(this ICollection<T>? collection, IEnumerable<T>? items)
    {
        if (collection is null || items is null)
            return collection;
        foreach (var item in items)
            collection.Add(item);
        return collection;
    }
}
