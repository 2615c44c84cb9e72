using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// A signal that code awaits. It wakes everybody who waits; given while nobody does, it stays for the next one. Signals
/// don't add up.
/// </summary>
public sealed class AsyncAutoResetEvent(bool s)
{
    private readonly Lock lockObj = new();
    private TaskCompletionSource<bool>? waiting;
    private volatile bool signaled = s;

    public Task<bool> WaitAsync()
    {
        lock (lockObj)
        {
            if (!signaled)
                return (waiting ??= new()).Task;
            signaled = false;
            return TypeConstantsG.TrueTask;
        }
    }

    /// <param name="forceContinueAsync">Wakes on the thread pool; else what waited may go on inside this call.</param>
    public void Set(bool forceContinueAsync)
    {
        // Whoever takes a signal that is there already sees what its giver did before this line.
        Interlocked.MemoryBarrier();
        if (signaled)
            return;
        TaskCompletionSource<bool>? woken;
        lock (lockObj)
        {
            (woken, waiting) = (waiting, null);
            signaled |= woken is null;
        }
        if (woken is null)
            return;
        if (forceContinueAsync)
            ThreadPool.UnsafeQueueUserWorkItem(static one => one.SetResult(true), woken, preferLocal: false);
        else
            woken.SetResult(true);
    }
}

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

/// <summary>As <see cref="ConcurrentDictWithSignal{K,V}"/>, without values.</summary>
public sealed class ConcurrentSetWithSignal<T> where T : notnull
{
    private readonly ConcurrentDictWithSignal<T, int> dict = new();

    public AsyncAutoResetEvent Changed => dict.Changed;
    public int Count => dict.Count;

    public bool TryAdd(T key) => dict.TryAdd(key, 0);
    public bool TryRemove(T key) => dict.TryRemove(key);
    public bool Has(T key) => dict.Has(key);
}
