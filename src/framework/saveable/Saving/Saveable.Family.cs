namespace KXFrameWork.SPojo;

/// <summary>The family of an object: itself and all that can be reached from it.</summary>
public abstract partial class Saveable
{
    /// <summary>Each object once, before those that it refers to.</summary>
    /// <param name="ignoreNoPersistent">Leaves out temporary objects, and with them what only they lead to.</param>
    public IEnumerable<Saveable> EnumAllSaveables(bool ignoreNoPersistent) => Family(ignoreNoPersistent, includePrivate: true);

    /// <inheritdoc cref="EnumAllSaveables(bool)"/>
    public HashSet<Saveable> FetchAllSaveables(bool ignoreNoPersistent) => [.. EnumAllSaveables(ignoreNoPersistent)];

    /// <param name="ret">Those in it were visited before: they are left out, and what only they lead to. The others join them.</param>
    /// <inheritdoc cref="EnumAllSaveables(bool)"/>
    public IEnumerable<Saveable> EnumAllSaveables(bool ignoreNoPersistent, HashSet<Saveable> ret) =>
        Family(ignoreNoPersistent, includePrivate: true, ret);

    /// <inheritdoc cref="EnumAllSaveables(bool, HashSet{Saveable})"/>
    public HashSet<Saveable> FetchAllSaveables(bool ignoreNoPersistent, HashSet<Saveable> ret)
    {
        foreach (var _ in EnumAllSaveables(ignoreNoPersistent, ret)) { }
        return ret;
    }

    internal IEnumerable<Saveable> Family(bool ignoreNoPersistent, bool includePrivate, HashSet<Saveable>? met = null)
    {
        met ??= new(ReferenceEqualityComparer.Instance);
        // No recursion: objects may hang one on the other in a long chain.
        var waiting = new Stack<Saveable>([this]);
        var children = new List<Saveable>();
        while (waiting.TryPop(out var one))
        {
            if ((ignoreNoPersistent && one.IsNoPersistent) || !met.Add(one))
                continue;
            yield return one;
            children.Clear();
            one.AddChildren(children, includePrivate);
            for (var i = children.Count; --i >= 0;)
                waiting.Push(children[i]);
        }
    }

    internal void AddChildren(List<Saveable> children, bool includePrivate)
    {
        foreach (var (attr, value) in Attributes)
            if (!includePrivate && attr.Type is { Private: true })
                continue;
            else if (value is Saveable child)
                children.Add(child);
            else if (value is IEnumerable<Saveable?> items)
                foreach (var item in items)
                    if (item is not null)
                        children.Add(item);
    }
}
