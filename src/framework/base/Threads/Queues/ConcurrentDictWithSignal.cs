using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>A map for all threads that wakes whoever waits for changes.</summary>
public sealed class ConcurrentDictWithSignal<K, V> where K : notnull
{
    private readonly ConcurrentDictionary<K, V> dict = [];

    /// <summary>Says only that something was added or removed; several changes between two waits are one signal.</summary>
    public AsyncAutoResetEvent Changed { get; } = new(false);

    public int Count => dict.Count;

    /// <summary>False when the key is there already; its value stays.</summary>
    public bool TryAdd(K key, V v) => SignalIf(dict.TryAdd(key, v));
    public bool TryRemove(K key) => SignalIf(dict.TryRemove(key, out _));
    public bool TryGetValue(K key, [MaybeNullWhen(false)] out V v) => dict.TryGetValue(key, out v);
    public bool Has(K key) => dict.ContainsKey(key);

    private bool SignalIf(bool changed)
    {
        if (changed)
            Changed.Set(forceContinueAsync: true);
        return changed;
    }
}
