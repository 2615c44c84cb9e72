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
}
