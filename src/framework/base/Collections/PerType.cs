using System.Collections.Concurrent;
using System.Reflection;

namespace MLib;

/// <summary>What has to be worked out once for each key, usually a type.</summary>
public sealed class KXConvertorCache<K, V> where K : notnull
{
    private readonly ConcurrentDictionary<K, V> values;

    public KXConvertorCache() => values = [];
    public KXConvertorCache(int cap) => values = new(-1, cap);

    public IReadOnlyDictionary<K, V> DictDbgOnly => values;

    /// <param name="factory">Runs once for a key, and again only after it threw.</param>
    public V GetOrAdd(K type, Func<K, V> factory)
    {
        if (values.TryGetValue(type, out var known))
            return known;
        lock (values)
            return values.GetOrAdd(type, factory);
    }
}

/// <summary>Remembers the full names of types: the platform makes a new text each time.</summary>
public sealed class TypeToStrHelper
{
    private readonly KXConvertorCache<Type, string> cache = new();

    public string ToStringCached(Type type) => cache.GetOrAdd(type, static one => one.ToString());
}

/// <summary>The methods by which a class implements an interface.</summary>
public static class MethodInfoHolder<T1, T2> where T1 : class
{
    public static readonly HashSet<MethodInfo> Value = ReflectionHelpers.GetMethodsOfInterface<T1, T2>();

    public static bool Has(MethodInfo mi) => Value.Contains(mi);
    public static bool NotHas(MethodInfo mi) => !Has(mi);
}

/// <summary>Numbers the objects of a class, from 0: the class asks with itself as T.</summary>
public static class SeqHelper<T>
{
    private static int used;

    public static int NextSeq => Interlocked.Increment(ref used) - 1;
}

/// <summary>One lock for each T.</summary>
public static class SyncObj<T>
{
    public static readonly object I = new();
}
