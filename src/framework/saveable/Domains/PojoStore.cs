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
