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
}
