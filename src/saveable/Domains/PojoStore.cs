using System.Diagnostics.CodeAnalysis;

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
    public bool SamePojos(IEnumerable<Saveable> s) => new HashSet<Saveable>(s).SetEquals(All);

    internal Saveable? Get(string family, int id) => families.GetValueOrDefault(family)?.GetValueOrDefault(id);

    /// <summary>So many objects are about to come.</summary>
    internal void Reserve(string family, int count) => families.GetOrAdd(family).EnsureCapacity(count);

    internal void Remove(Saveable s)
    {
        if (Get(s.GetType(), s.Id()) == s)
            families[context.FamilyNameOf(s.GetType())].Remove(s.Id());
    }

    /// <summary>Whoever had the id before is replaced.</summary>
    internal void AddIf(Saveable s) => families.GetOrAdd(context.FamilyNameOf(s.GetType()))[s.Id()] = s;
}
