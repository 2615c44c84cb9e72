using System.Diagnostics.CodeAnalysis;
using KXProtoBuf;

namespace KXFrameWork.SPojo;

/// <summary>All persistent objects of a domain, by family and id. Nobody leaves it before the domain is emptied.</summary>
public sealed class PojoStore(SPojoTypeContext context)
{
    private readonly Dictionary<string, Dictionary<int, Saveable>> families = [];

    public int Count => families.Values.Sum(static one => one.Count);
    public IEnumerable<Saveable> All => families.Values.SelectMany(static one => one.Values);

    public Saveable? Get(Type type, int id) => Get(context.FamilyNameOf(type), id);
    public bool TryGet(Type type, int id, [NotNullWhen(true)] out Saveable? ret) => (ret = Get(type, id)) is not null;

    /// <summary>The only object of a class; null while there is none.</summary>
    public T? GetSingleton<T>() where T : Saveable
    {
        if (families.GetValueOrDefault(context.FamilyNameOf(typeof(T))) is not { Count: > 0 } family)
            return null;
        Mini.ThrowIfFalse(family.Count == 1, "{0}不是Singleton", typeof(T));
        return family.Values.First() as T;
    }

    /// <summary>Whether these are exactly the objects of the store.</summary>
    public bool SamePojos(IEnumerable<Saveable> s) => SamePojos(s, out _, out _);

    /// <param name="inHashOnly">Those that the store lacks.</param>
    /// <param name="inStoreOnly">Those that only the store has.</param>
    /// <inheritdoc cref="SamePojos(IEnumerable{Saveable})"/>
    public bool SamePojos(IEnumerable<Saveable> s, out List<Saveable> inHashOnly, out List<Saveable> inStoreOnly)
    {
        var given = new HashSet<Saveable>(s);
        inStoreOnly = [.. All.Where(one => !given.Remove(one))];
        inHashOnly = [.. given];
        return inHashOnly.Count + inStoreOnly.Count == 0;
    }

    public void Reset() => families.Clear();

    public bool TryGet(string family, int id, [NotNullWhen(true)] out Saveable? ret) => (ret = Get(family, id)) is not null;
    public Saveable? Get(string family, int id) => families.GetValueOrDefault(family)?.GetValueOrDefault(id);

    /// <summary>Makes room for so many objects that are about to come.</summary>
    internal void Reserve(string family, int count) => families.GetOrAdd(family).EnsureCapacity(count);

    internal void Remove(Saveable s)
    {
        if (Get(s.GetType(), s.Id()) == s)
            families[context.FamilyNameOf(s.GetType())].Remove(s.Id());
    }

    /// <summary>Whoever had the id before is replaced.</summary>
    public Saveable AddIf(Saveable s) => families.GetOrAdd(context.FamilyNameOf(s.GetType()))[s.Id()] = s;
}

public static class PojoStoreExt
{
    /// <summary>For a domain that may have no store.</summary>
    public static bool SafeTryGet(this PojoStore? store, Type type, int id, [NotNullWhen(true)] out Saveable? ret)
    {
        ret = null;
        return store is not null && store.TryGet(type, id, out ret);
    }
}

/// <summary>What an update changed.</summary>
/// <param name="Attr">Empty when it speaks of the whole object, after its attributes.</param>
/// <param name="Value">Null when the attribute has none any more; the object itself when it is about that.</param>
public readonly record struct SPojoChange(Saveable Pojo, string Attr, object? Value);

/// <summary>The message with which a server pushes a change of the data to a client.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class SimpleUpdateInfo
{
    /// <summary>For <see cref="SPojoDomain.DiffUpdate{T}(string, bool)"/>.</summary>
    public string? Diff { get; set; }
}
