using System.Collections;

namespace Corvane.ResourceManager.Impl;

/// <summary>
/// Remembers assets without keeping them. An entry may also say that a key has nothing: its value is null. Entries whose
/// asset is gone count until somebody meets them, or <see cref="ClearDead"/>.
/// </summary>
public sealed class WeakRefAssetDict<T> : IEnumerable<KeyValuePair<string, T?>> where T : EngineObject
{
    private readonly Dictionary<string, WeakReference?> cache = new(StringComparer.Ordinal);

    public int Count => cache.Count;

    public T? this[string key]
    {
        get => TryGetValue(key, out var value) ? value : null;
        set => cache[key] = Weak(value);
    }

    public IEnumerable<string> Keys => cache.Where(static entry => !IsDead(entry.Value)).Select(static entry => entry.Key);
    public IEnumerable<string> NotNullKeys => cache.Where(static entry => IsAlive(entry.Value)).Select(static entry => entry.Key);

    public static bool IsAlive(WeakReference? reference) => reference is not null && !IsDead(reference);
    public static bool IsDead(WeakReference? reference) => reference is not null && (reference.Target as EngineObject).IsGone();

    public void Add(string key, T? value) => cache.Add(key, Weak(value));

    public bool TryGetValue(string key, out T? value)
    {
        value = null;
        if (!cache.TryGetValue(key, out var reference))
            return false;
        if (reference is null)
            return true;
        if (reference.Target is EngineObject found && !found.IsGone())
        {
            value = found as T;
            return true;
        }
        cache.Remove(key);
        return false;
    }

    public bool Contains(string key) => TryGetValue(key, out _);
    public bool Remove(string key) => cache.Remove(key);
    public void Clear() => cache.Clear();

    public void ClearDead()
    {
        // Removing doesn't end a walk through a dictionary.
        foreach (var (key, reference) in cache)
        {
            if (IsDead(reference))
                cache.Remove(key);
        }
    }

    public void DestroyAll()
    {
        foreach (var (_, asset) in this)
        {
            if (asset is SceneObject template)
                template.Destroy();
            else
                (asset as Asset)?.Destroy();
        }
        cache.Clear();
    }

    public string DebugCheck(string key) =>
        !cache.TryGetValue(key, out var reference) ? "没有内容"
        : reference is null ? "WR==NULL"
        : reference.Target is not EngineObject target || target.IsGone() ? "wr.Target == null"
        : $"{target.GetType()}-{target}";

    public IEnumerator<KeyValuePair<string, T?>> GetEnumerator()
    {
        foreach (var (key, reference) in cache)
        {
            var target = reference?.Target as EngineObject;
            if (reference is null || !target.IsGone())
                yield return new(key, target as T);
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private static WeakReference? Weak(T? value) => value.IsGone() ? null : new(value);
}
