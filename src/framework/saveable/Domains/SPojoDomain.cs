using System.Collections;
using MLib.FlexBuffers;

namespace KXFrameWork.SPojo;

/// <summary>
/// Objects that belong together, from a root: a player's data on one side of a connection. It takes no lock: whoever loads,
/// updates, writes or submits sees to it that nobody else does.
/// </summary>
public partial class SPojoDomain
{
    private static readonly Lazy<SPojoDomain> shared = new(static () => new(DomainRights.Shared, SPojoTypeContext.Shared, "Shared"));

    // Threads share a dummy domain, so each numbers its own objects there.
    private readonly ThreadLocal<IDStore>? threadIds;
    private readonly SemaphoreSlim turns = new(1, 1);
    private IDStore ids;

    internal SPojoDomain(DomainRights rights, SPojoTypeContext typeContext, string name)
    {
        TheTypeContext = typeContext;
        Name = name + "@" + typeContext.Name;
        (DisableSubmit, NeedFullChangedListWhenUpdateStart) = (rights.DisableSubmit, rights.NeedFullChangedList);
        (FullControl, EnableConflictCheck) = (rights.FullControl, rights.EnableConflictCheck);
        ids = new(this);
        if (rights.StoreAllPojos)
            PojoStore = new(typeContext);
        if (rights == DomainRights.Dummy)
            threadIds = new(() => new(this));
    }

    /// <summary>For objects that are made without a domain.</summary>
    public static SPojoDomain Shared => SPojoConfig.DisableSharedDomain
        ? throw new Exception("当前环境不允许有共享的SPojoDomain")
        : shared.Value;

    /// <summary>As <see cref="SPojoDomain{T}.CreateSkyClient"/>, for roots of any class.</summary>
    public static SPojoDomain CreateSkyClient(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SkyClient, typeContext, name);

    public string Name { get; }
    public SPojoTypeContext TheTypeContext { get; }
    public bool IsShared => shared.IsValueCreated && shared.Value == this;

    /// <summary>For temporary objects: it remembers neither them nor their ids.</summary>
    public bool Dummy => threadIds is not null;

    public bool DisableSubmit { get; }
    public bool NeedFullChangedListWhenUpdateStart { get; }
    public bool FullControl { get; }
    public bool EnableConflictCheck { get; set; }

    /// <summary>Has what the owner of the data tells it, and no data of its own that anybody else would hear of.</summary>
    internal bool OnlyFollows => DisableSubmit && !FullControl;

    /// <summary>Saved data is coming in.</summary>
    public bool LoadOrUpdating { get; internal set; }

    public IDStore IDStore => threadIds?.Value ?? ids;

    /// <summary>Null where objects can't be found by id.</summary>
    public PojoStore? PojoStore { get; private set; }

    public Saveable? Root { get; set; }

    /// <summary>A root was loaded.</summary>
    public event Action? Reloaded;

    /// <summary>All objects were dropped.</summary>
    public event Action? Cleared;

    /// <summary>An update is in place; its changes come before those who wait for one of them hear of it.</summary>
    public event Action<IReadOnlyList<SPojoChange>>? BeforeChangedCallback;

    /// <summary>An update changed something; true when it was a full one.</summary>
    public event Action<bool>? OnSomethingChanged;

    /// <summary>Everybody has heard of an update.</summary>
    public event Action? AfterChangedCallback;

    public SubmitLogger SubmitLogger { get; } = new();

    /// <summary>For callers that have to take turns. The domain itself never locks.</summary>
    public object SyncObj { get; } = new();

    public SPojoCreator TheCreator => TheTypeContext.Creator;
    public IDorrin TheDorrin => TheTypeContext.Dorrin;
    public IReadOnlyDictionary<Type, string> TheFamilyTypeDict => TheTypeContext.FamilyTypeDict;

    /// <inheritdoc cref="SPojoTypeContext.DummyDomain"/>
    public static SPojoDomain GetDummy(SPojoTypeContext typeContext) => typeContext.DummyDomain;

    /// <inheritdoc cref="GetDummy"/>
    public static SPojoDomain CreateDummy(SPojoTypeContext typeContext) => typeContext.DummyDomain;

    /// <summary>As <see cref="SyncObj"/>, for callers that await: whoever has it disposes of the result.</summary>
    public async Task<IDisposable> LockAsync()
    {
        await turns.WaitAsync().ConfigureAwait(false);
        return new Turn(turns);
    }

    public void ClearUpdateStartEventDevOnly() => BeforeChangedCallback = null;

    public Saveable Create(Type type) => TheTypeContext.Creator.Create(type, this);
    public T Create<T>() where T : Saveable => (T)Create(typeof(T));

    /// <summary>Drops all objects and begins to count from 1 again.</summary>
    public void Reset()
    {
        Forget();
        Root = null;
        Cleared?.Invoke();
    }

    /// <summary>Runs something that replaces all objects. When it fails, or finds nothing, the old ones stay.</summary>
    internal T? Replace<T>(Func<T?> load) where T : Saveable
    {
        var before = (PojoStore, ids);
        T? root = null;
        try
        {
            Forget();
            return root = load();
        }
        finally
        {
            if (root is null)
                (PojoStore, ids) = before;
            else
                Cleared?.Invoke();
        }
    }

    private sealed class Turn(SemaphoreSlim turns) : IDisposable
    {
        private SemaphoreSlim? held = turns;

        public void Dispose() => Interlocked.Exchange(ref held, null)?.Release();
    }

    private void Forget()
    {
        if (PojoStore is not null)
            PojoStore = new(TheTypeContext);
        if (SPojoConfig.SkipResetIDStoreDevOnly)
            return;
        if (threadIds is not null)
            threadIds.Value = new(this);
        else
            ids = new(this);
    }

    internal KXInterlockedBool SubmitBusy { get; } = new();

    public SubmitStatics SubmitStatics { get; } = new();

    /// <inheritdoc cref="Saveable.GenerateSubmitStr"/>
    public string GenerateSubmitStr() => Root!.GenerateSubmitStr();

    /// <inheritdoc cref="Saveable.ClearSubmit"/>
    public void ClearSubmit() => Root!.ClearSubmit();
}

/// <summary>What one side may do with the data that it shares with another.</summary>
/// <param name="StoreAllPojos">Finds objects by id, which updates need.</param>
/// <param name="NeedFullChangedList">Tells of each change that an update brings, not only of those that somebody waits for.</param>
/// <param name="FullControl">Owns the data: sees what is private and writes everything.</param>
/// <param name="EnableConflictCheck">Refuses a difference in what was changed here too.</param>
internal readonly record struct DomainRights(
    bool StoreAllPojos = false, bool DisableSubmit = false, bool NeedFullChangedList = false,
    bool FullControl = false, bool EnableConflictCheck = false)
{
    // Both sides write.
    public static readonly DomainRights TwoWayClient = new(StoreAllPojos: true, NeedFullChangedList: true, EnableConflictCheck: true);
    public static readonly DomainRights TwoWayServer = TwoWayClient with { FullControl = true };

    // Only the server writes.
    public static readonly DomainRights SkyClient = new(StoreAllPojos: true, DisableSubmit: true, NeedFullChangedList: true);
    public static readonly DomainRights SkyServer = new(FullControl: true);

    public static readonly DomainRights SelfTest = new(StoreAllPojos: true, NeedFullChangedList: true, FullControl: true);
    public static readonly DomainRights Dummy = new(DisableSubmit: true, FullControl: true);

    public static DomainRights Shared =>
        new(SPojoConfig.SharedDomainStoreDict, SPojoConfig.DisableSubmit, FullControl: true);
}

/// <summary>A domain that knows the class of its root.</summary>
public sealed class SPojoDomain<T> : SPojoDomain where T : Saveable
{
    private SPojoDomain(DomainRights rights, SPojoTypeContext typeContext, string name) : base(rights, typeContext, name) { }

    public new T? Root => base.Root as T;

    /// <summary>The client's side of data that both sides write.</summary>
    public static SPojoDomain<T> CreateTwoWayClient(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.TwoWayClient, typeContext, name);

    /// <summary>The server's side of data that both sides write.</summary>
    public static SPojoDomain<T> CreateTowWayServer(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.TwoWayServer, typeContext, name);

    /// <summary>The client's side of data that the server owns: it is loaded and updated, and never submits.</summary>
    public static new SPojoDomain<T> CreateSkyClient(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SkyClient, typeContext, name);

    /// <summary>The server's side of data that the server owns: it writes and submits, and is never updated.</summary>
    public static SPojoDomain<T> CreateSkyServer(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SkyServer, typeContext, name);

    /// <summary>Does everything that one side can do.</summary>
    public static SPojoDomain<T> CreateForSelfTest(SPojoTypeContext typeContext, string name) =>
        new(DomainRights.SelfTest, typeContext, name);

    public T CreateRoot(bool initBind = false, bool partial = false) => CreateRoot<T>(initBind, partial);

    public T? LoadRoot(string json, bool noInitBind = false, bool partial = false) => LoadRoot<T>(json, noInitBind, partial);
    public T? LoadRoot(IDictionary serverData, bool noInitBind = false, bool partial = false) =>
        LoadRoot<T>(serverData, noInitBind, partial);

    public (T? Root, string[] OrphanKeys) LoadRoot(FlxVector serverData, bool noInitBind = false, bool partial = false) =>
        LoadRoot<T>(serverData, noInitBind, partial);

    public T? LoadRootFromFile(string file, bool noInitBind = false, bool partial = false) =>
        LoadRootFromFile<T>(file, noInitBind, partial);

    public bool DiffUpdate(string data, bool noInitBind = false) => DiffUpdate<T>(data, noInitBind);
    public bool DiffUpdate(IDictionary data, bool noInitBind = false) => DiffUpdate<T>(data, noInitBind);
    public bool DiffUpdate(out T? t, IDictionary data, bool noInitBind = false)
    {
        var changed = DiffUpdate(data, noInitBind);
        t = Root;
        return changed;
    }

    public bool FullUpdate(out T? t, IDictionary data, bool noInitBind = false)
    {
        var changed = FullUpdate(data, noInitBind);
        t = Root;
        return changed;
    }

    public bool FullUpdate(string data, bool noInitBind = false) => FullUpdate<T>(data, noInitBind);
    public bool FullUpdate(IDictionary data, bool noInitBind = false) => FullUpdate<T>(data, noInitBind);
}

/// <summary>The classes as the program that was booted knows them.</summary>
public static class SPojoContextCurrent
{
    private static readonly Lazy<SPojoTypeContext> current = new(static () => Dorrin.Context.IsDefault
        ? SPojoTypeContext.Shared
        : new(Dorrin.Context, PSolo<IKnowSavableRootTypes>.I, new(Dorrin.Context.Name)));

    public static SPojoTypeContext I => current.Value;

    /// <summary>For objects that belong to nobody's data.</summary>
    public static SPojoDomain SharedDummy => I.DummyDomain;
}
