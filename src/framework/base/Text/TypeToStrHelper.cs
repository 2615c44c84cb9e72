namespace MLib;

/// <summary>Remembers the full names of types: the platform makes a new text each time.</summary>
public sealed class TypeToStrHelper
{
    private readonly KXConvertorCache<Type, string> cache = new();

    public string ToStringCached(Type type) => cache.GetOrAdd(type, static one => one.ToString());
}
