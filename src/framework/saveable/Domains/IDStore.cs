namespace KXFrameWork.SPojo;

/// <summary>Gives out ids: 1, 2, 3 … for each family.</summary>
public sealed class IDStore(SPojoDomain domain)
{
    /// <summary>Who doesn't own the data has ids of its own up here, where those of the owner never come.</summary>
    private const int OwnIds = 1 << 30;

    private readonly Dictionary<string, int> local = [];
    private SaveableNumberDictionary<int>? hooked;

    public int SafetGetNextID(Type type)
    {
        var family = domain.TheTypeContext.FamilyNameOf(type);
        return this[family] = this[family] + 1;
    }

    /// <summary>An id is in use, so the next ones are higher.</summary>
    public void ResetMaxID(Type type, int id)
    {
        if (domain.FullControl && id > OwnIds)
            return;
        var family = domain.TheTypeContext.FamilyNameOf(type);
        if (hooked is null)
            local[family] = Math.Max(this[family], id);
        else if (this[family] < id)
            Raise(family, id, told: !domain.LoadOrUpdating);
    }

    /// <summary>From now on the highest ids are kept in the root, if it wants them.</summary>
    public void TryHook(Saveable? rootPojo)
    {
        hooked = !domain.FullControl ? null : (rootPojo as IMaxIDStore)?.MaxIDDictSharedByAllSPojoRoot;
        if (hooked is null)
            return;
        foreach (var (family, id) in local)
            if (this[family] < id)
                Raise(family, id, told: domain.FullControl);
        local.Clear();
    }

    public bool IsHooked(Saveable rootPojo) =>
        hooked is not null && (rootPojo as IMaxIDStore)?.MaxIDDictSharedByAllSPojoRoot == hooked;

    /// <summary>Whether the store has given out nothing yet.</summary>
    public bool Empty => hooked is null && local.Count == 0;

    /// <summary>Objects of a dummy domain are numbered for a moment only.</summary>
    public void AssertDummyAndEmpty()
    {
        if (domain.Dummy && !Empty)
            throw new MWCodeBugException("MW程序BUG：!Domain.IDStore.Empty");
    }

    public void Reset()
    {
        hooked = null;
        local.Clear();
    }

    /// <param name="told">The other side has to hear of it: it isn't where the ids come from.</param>
    private void Raise(string family, int id, bool told)
    {
        if (told)
            this[family] = id;
        else
            hooked!.Keep(family, id);
    }

    private int this[string family]
    {
        get => hooked is null
            ? local.GetValueOrDefault(family, domain.FullControl ? 0 : OwnIds)
            : hooked.TryGetValue(family, out var id) ? id : 0;
        set
        {
            if (hooked is null)
                local[family] = value;
            else
                hooked[family] = value;
        }
    }
}

/// <summary>A root that keeps the highest ids with the data, so that they are never given out again.</summary>
public interface IMaxIDStore
{
    SaveableNumberDictionary<int>? MaxIDDictSharedByAllSPojoRoot { get; }
}
