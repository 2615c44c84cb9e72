namespace KXFrameWork.SPojo;

/// <summary>Turns the records of an archive into objects of a domain, or changes those that are there.</summary>
internal sealed class ArchiveLoader(SPojoDomain domain, SavedArchive archive, UpdateMode mode)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SPojo");

    private readonly SPojoTypeContext context = domain.TheTypeContext;

    // The last of them may still wait for their attributes. No recursion: objects may hang one on the other in a long chain.
    private readonly List<SavedEntry> loaded = new(archive.Count);
    private int filled;

    public UpdateMode UpdateMode => mode;
    public SPojoDomain Domain => domain;
    public IEnumerable<Saveable> Loaded => loaded.Select(static one => one.Pojo!);

    /// <summary>What was wrong with the data. None of it stops the pass.</summary>
    public List<string> WarningInfo { get; } = [.. archive.Warnings];

    public List<SPojoChange> ChangedActionList { get; } = [];
    public bool AnyChangesThisUpdate { get; private set; }

    /// <summary>The names in a record, until the next call.</summary>
    public HashSet<string> Names { get; } = new(StringComparer.Ordinal);

    public Saveable? LoadRoot(SavedEntry root, Type type)
    {
        foreach (var family in archive.Families)
            domain.PojoStore?.Reserve(family.Name, family.Entries.Count);
        var pojo = GetOrCreatePojo(type, root.Id);
        LoadWaiting();
        return pojo;
    }

    /// <summary>Applies every record. Whatever forbids one of them is found before anything is changed.</summary>
    public void Update()
    {
        foreach (var entry in archive.Entries)
            Check(entry);
        foreach (var entry in archive.Entries)
        {
            if (entry.Pojo is not null)
                continue;
            if (domain.PojoStore!.Get(entry.Family, entry.Id) is { } known)
                Await(entry, known);
            else
                Make(entry, context.LoadType(entry.Family));
        }
        LoadWaiting();
    }

    /// <summary>The object that an id refers to. It may get its attributes later in the pass.</summary>
    public Saveable? GetOrCreatePojo(Type type, int id)
    {
        if (id == -1)
            return null;
        var family = context.FamilyNameOf(type);
        var entry = archive.Find(family, id);
        var pojo = entry?.Pojo ?? domain.PojoStore?.Get(family, id) ?? (entry is null ? null : Make(entry, type));
        if (type.IsInstanceOfType(pojo))
        {
            Know(pojo);
            return pojo;
        }
        WarningInfo.Add($"新版本发现空引用: [{type}:{id}]");
        return null;
    }

    public void TryAddChanged(Saveable pojo, string attr, object? value)
    {
        AnyChangesThisUpdate = true;
        if (mode.IsUpdating() && (domain.NeedFullChangedListWhenUpdateStart || pojo.NeedInvoke(attr)))
            ChangedActionList.Add(new(pojo, attr, value));
    }

    public void LogResult()
    {
        if (WarningInfo.Count > 0)
            LogWarnings();
        if (mode != UpdateMode.DiffUpdate)
            logger.Info("加载完成后 Boost[{0}]", context.Creator.SpeedInfo);
        if (context.Creator.AnyUnboosted)
            logger.WarnOnce("如下类型没有被Booster，请重新生成Boost代码。[{0}]", context.Creator.UnboostedInfo);
    }

    private void LogWarnings()
    {
        // Attributes that a class has no more are nothing to worry about.
        var important = WarningInfo.Where(static one => !one.Contains("在类定义里面找不到属性")).ToList();
        if (important.Count > 0)
            DefaultLogger.Booter.Warn("存档加载重要报警[{0,2}总/{1,2}无ID/{2,2}空引用/{3,2}List有空]:\r\n{4}", important.Count,
                important.Count(static one => one.EndsWith("没有ID _id.", StringComparison.Ordinal)),
                important.Count(static one => one.StartsWith("新版本发现空引用", StringComparison.Ordinal)),
                important.Count(static one => one.StartsWith("加载的List里面有NULL", StringComparison.Ordinal)),
                important.JoinByCRLF());
    }

    private Saveable? Make(SavedEntry entry, Type type)
    {
        if (entry.Refused || (entry.Refused = !HasOwnId(entry)))
            return null;
        domain.IDStore.ResetMaxID(type, entry.Id);
        var pojo = domain.Create(ClassOf(entry, type));
        pojo.LoadId(entry.Id);
        Await(entry, pojo);
        return pojo;
    }

    private void Await(SavedEntry entry, Saveable pojo)
    {
        entry.Pojo = pojo;
        loaded.Add(entry);
    }

    private void LoadWaiting()
    {
        while (filled < loaded.Count)
        {
            var entry = loaded[filled++];
            entry.Pojo!.UpdateFromData(this, entry.Record);
            Know(entry.Pojo);
        }
    }

    /// <summary>The other side has the object, so there is no need to send it back.</summary>
    private void Know(Saveable pojo) => pojo.SubmitSeq = domain.SubmitStatics.SubmitSeq;

    private void Check(SavedEntry entry)
    {
        var type = context.LoadType(entry.Family);
        if (domain.Root is { } root && context.FamilyNameOf(root.GetType()) == entry.Family && root.Id() != entry.Id)
            throw new Exception("上层程序编写错误，多个ROOT");
        var pojo = domain.PojoStore!.Get(entry.Family, entry.Id);
        // Half an object becomes none, so it needn't say its class.
        var types = pojo?.Types
            ?? context.TypesOf(SPojoConfig.CheckIdExists && entry.Record.IndexOf(Saveable.ATTR_NAME_ID_STR) < 0 ? type : ClassOf(entry, type));
        for (var i = 0; i < entry.Record.Count; i++)
        {
            var name = entry.Record.Key(i);
            var attr = new Attr(name, types[name] ?? types.Free);
            SPojoRights.CheckFullControlAndPrivate(domain, types, attr, mode);
            if (mode == UpdateMode.DiffUpdate && domain.EnableConflictCheck && (pojo?.Attributes.IsChanged(attr) ?? false))
                throw new SPojoTwoWayConflictException(types.Owner, name);
        }
    }

    /// <summary>The class that the object is of: in a family, the record says it.</summary>
    private Type ClassOf(SavedEntry entry, Type type)
    {
        if (typeof(ISaveAsFamily).IsAssignableFrom(type)
            && entry.Record.IndexOf(Saveable.Type_NAME_STR) is >= 0 and var i && !entry.Record.IsNull(i))
            type = context.LoadType(entry.Record.GetString(i));
        return context.FamilyNameOf(type) == entry.Family && !type.IsAbstract
            ? type
            : throw new Exception($"上层编程错误：无法加载[{type}]");
    }

    /// <summary>The other side sent only a part of an object that this side never got, or a record went astray.</summary>
    private bool HasOwnId(SavedEntry entry)
    {
        if (!SPojoConfig.CheckIdExists)
            return true;
        var i = entry.Record.IndexOf(Saveable.ATTR_NAME_ID_STR);
        if (i >= 0 && entry.Record.IdAt(i) == entry.Id)
            return true;
        WarningInfo.Add(i < 0 ? $"[{entry.SaveName}] 的数据里面没有ID _id." : $"[{entry.SaveName}] 中的ID和自身不等。");
        return false;
    }
}
