/*
 * Offers a small read-only dictionary view over one or several dictionaries, and extension methods
 * that accept a null view. Lookups come down to ReadOnlyMultiDict.TryGetValue, which asks the
 * dictionaries in the order given.
 */
using System.Diagnostics.CodeAnalysis;

namespace MLib;

public static partial class Mini
{
    public interface IReadOnlyEasyDict<in K, V>
    {
        V this[K key] { get; }
        bool ContainsKey(K key);
        bool TryGetValue(K key, [MaybeNullWhen(false)] out V value);
    }

    /// <summary>Reads several dictionaries as one: the first that has a key answers.</summary>
    public sealed class ReadOnlyMultiDict<K, V>(params IReadOnlyDictionary<K, V>?[]? dicts) : IReadOnlyEasyDict<K, V>
    {
        /// <summary>
        /// Null entries are left out and a null array counts as empty. The list is fixed here, but
        /// the dictionaries are read live.
        /// </summary>
        private readonly IReadOnlyDictionary<K, V>[] dicts = [.. (dicts ?? []).OfType<IReadOnlyDictionary<K, V>>()];

        public V this[K key] =>
            TryGetValue(key, out var value) ? value : throw new KeyNotFoundException($"字典里面没有这个KEY: [{key}]");

        public bool ContainsKey(K key) => TryGetValue(key, out _);

        public bool TryGetValue(K key, [MaybeNullWhen(false)] out V value)
        {
            // With {a:1} before {a:2, b:3}, a gives 1 and b gives 3. A key stored with a null
            // value still counts as found.
            foreach (var dict in dicts)
                if (dict.TryGetValue(key, out value))
                    return true;
            value = default;
            return false;
        }
    }

    [return: NotNullIfNotNull(nameof(dict))]
    public static IReadOnlyEasyDict<K, V>? SafeToROEasy<K, V>(this IReadOnlyDictionary<K, V>? dict) =>
        dict is null ? null : new ReadOnlyMultiDict<K, V>(dict);

    /// <summary>
    /// A null view counts as one without keys.
    /// </summary>
    public static bool SafeContainsKey<K, V>([NotNullWhen(true)] this IReadOnlyEasyDict<K, V>? view, K key) =>
        view is not null && view.ContainsKey(key);

    public static bool SafeTryGetValue<K, V>(
        [NotNullWhen(true)] this IReadOnlyEasyDict<K, V>? view, K key, [MaybeNullWhen(false)] out V value)
    {
        if (view is not null)
            return view.TryGetValue(key, out value);
        value = default;
        return false;
    }
}
