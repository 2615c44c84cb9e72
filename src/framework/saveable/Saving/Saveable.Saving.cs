using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>Saved data of an object and all that it refers to: records by save name, in which every value is text.</summary>
public abstract partial class Saveable
{
    private static readonly IKXLogger submitLogger = KXLogManager.GetLogger("Submit");

    public Hashtable Save() => Save(includePrivate: true);

    /// <summary>What the side that doesn't own the data may know.</summary>
    public Hashtable SavePublic() => Save(includePrivate: false);

    public Hashtable Save(bool includePrivate)
    {
        var watch = ExeTimerS.Get();
        var saved = new Hashtable();
        new SavePass(saved, static () => new Hashtable(), includePrivate).Write(this);
        submitLogger.Debug("导出HashTable 花费 [{0}]", watch.Elapsed.FormatTimeSpanShort());
        return saved;
    }

    /// <summary>As <see cref="Save()"/>, with types.</summary>
    public Dictionary<string, Dictionary<string, string>> SaveV2()
    {
        var saved = new Dictionary<string, Dictionary<string, string>>();
        new SavePass(saved, static () => new Dictionary<string, string>(), includePrivate: true).Write(this);
        return saved;
    }

    public string SaveStr() => QuillJSONV2Facade.ToJsonByV2(Save());
    public string SaveStrPublic() => QuillJSONV2Facade.ToJsonByV2(SavePublic());

    /// <summary>The object and all that it refers to as a tree, for people.</summary>
    public string Dump()
    {
        PrepareIDRecussiveBeforeDump();
        return new FamilyDump().Write(this);
    }

    /// <summary>Numbers this object and all that it leads to, and returns them.</summary>
    /// <param name="clearThenRegen">Numbers that they have are given up.</param>
    public HashSet<Saveable> GenIdDeep(bool clearThenRegen)
    {
        var family = FetchAllSaveables(ignoreNoPersistent: true);
        foreach (var one in SPojoConfig.CustomFamilyEnumerator?.Invoke(family) ?? family)
            one.GenIdForMeOnly(clearThenRegen);
        return family;
    }

    public void GenAllIDsInner() => GenIdDeep(clearThenRegen: false);

    /// <summary>
    /// Numbers those who have to have an id before the first record is written. A dummy domain remembers no ids, so there
    /// everybody gets a new one each time.
    /// </summary>
    /// <returns>All that this object leads to, if they had to; otherwise null.</returns>
    public HashSet<Saveable>? PrepareIDRecussiveBeforeDump()
    {
        if (IsNoPersistent)
            return null;
        var ids = Domain.IDStore;
        if (!Domain.Dummy)
            // The highest ids are in a record too.
            return ids.IsHooked(this) ? GenIdDeep(clearThenRegen: false) : null;
        ids.Reset();
        if ((this as IMaxIDStore)?.MaxIDDictSharedByAllSPojoRoot is { } known)
        {
            known.Clear();
            ids.TryHook(this);
        }
        var family = GenIdDeep(clearThenRegen: true);
        ids.Reset();
        return family;
    }

    // The family of an object: itself and all that can be reached from it.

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
