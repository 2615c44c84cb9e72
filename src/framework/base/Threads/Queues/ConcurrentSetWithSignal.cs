/*
 * Keeps the set's members as keys of a signalling map, to which each call is forwarded.
 */
namespace MLib;

/// <summary>As <see cref="ConcurrentDictWithSignal{K,V}"/>, without values.</summary>
public sealed class ConcurrentSetWithSignal<T> where T : notnull
{
    private readonly ConcurrentDictWithSignal<T, int> dict = new();

    public AsyncAutoResetEvent Changed => dict.Changed;
    public int Count => dict.Count;

    /// <summary>
    /// A key already present gives false and no signal.
    /// </summary>
    public bool TryAdd(T key) => dict.TryAdd(key, 0);
    public bool TryRemove(T key) => dict.TryRemove(key);
    public bool Has(T key) => dict.Has(key);
}
