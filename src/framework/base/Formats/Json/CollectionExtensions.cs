namespace MLib;

public static class CollectionExtensions
{
    /// <summary>Empty for null; a repeated key is an error.</summary>
    public static Dictionary<TKey, TValue> SafeToDict<TKey, TValue>(this IEnumerable<(TKey Key, TValue Value)>? tuples)
        where TKey : notnull =>
        (tuples ?? []).ToDictionary();
}
