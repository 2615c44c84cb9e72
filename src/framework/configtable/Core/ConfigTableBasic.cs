namespace KXFrameWork.ConfigTable.Inner;

/// <summary>One set of tables: loads it, and answers who reads it.</summary>
public sealed partial class ConfigTableBasic : IDisposable
{
    internal static readonly IKXLogger Logger = KXLogManager.GetLogger("CTable");

    private IBeanHolder? values;
    private volatile LoadStatus status;
    private volatile bool inited;

    public ConfigTableBasic(CTContext ct)
    {
        Context = ct;
        Logger.Success("CT#{0}[{1}] 创建", Seq, Name);
    }

    public int Seq { get; } = SeqHelper<ConfigTableBasic>.NextSeq;
    public CTContext Context { get; }
    public string Name => Context.Name;
    public RunTimeFrozenChecker RunTimeFrozenChecker => Context.RunTimeFrozenChecker;
    public CTProtoBufTools CTProtoBufTools => Context.PBTools;
    public DorrinContext Dorrin => Context.DorrinContext;

    public LoadStatus Status { get => status; set => status = value; }

    /// <summary>A load has ended, well or not; <see cref="Status"/> tells.</summary>
    public bool IsInited => inited;

    /// <summary>The rows, if each is made only when somebody asks for it.</summary>
    public BeanHolderTrump? BeanHolderTrump => values as BeanHolderTrump;

    public string VerboseInfo => "总共[{0}] 个类，[{1}]个Pojo。".f(values?.TypeCount ?? 0, values?.AllCount ?? 0);

    /// <summary>Lets go of the rows.</summary>
    public void Dispose()
    {
        values?.Dispose();
        values = null;
    }

    /// <summary>Whoever waits for the end looks at the status next, so that has to be there first.</summary>
    private LoadStatus End(LoadStatus result)
    {
        status = result;
        inited = true;
        return result;
    }

    // Reads find nothing before a load, and fail while the tables are frozen.

    public BaseBean? Get(Type type, string? key)
    {
        RunTimeFrozenChecker.CheckIfFrozen(nameof(Get), key, type);
        return string.IsNullOrEmpty(key) ? null : values?.Get(type, key);
    }

    public BaseBean? Get(string? key, string typeName) => Dorrin.LoadTypeCached(typeName) is { } type ? Get(type, key) : null;

    public T? Get<T>(string? key) where T : BaseBean
    {
        RunTimeFrozenChecker.CheckIfFrozen(nameof(Get), key, typeof(T));
        return string.IsNullOrEmpty(key) ? null
            : values is DefaultBeanHolderImpl whole ? whole.Get<T>(key)
            : values?.Get(typeof(T), key) as T;
    }

    public bool Has<T>(string? key) where T : BaseBean => Get<T>(key) is not null;

    /// <summary>May be null for a type that has no rows.</summary>
    public IEnumerable<BaseBean>? GetAll(Type type)
    {
        RunTimeFrozenChecker.CheckIfFrozen(nameof(GetAll), type);
        return values is { } rows ? rows.GetAll(type) : BaseBean.EmptyIEnumable;
    }

    public IEnumerable<T> GetAll<T>() where T : BaseBean
    {
        RunTimeFrozenChecker.CheckIfFrozen<T>(nameof(GetAll));
        return values?.GetAll<T>() ?? [];
    }

    /// <summary>The caller disposes of the list.</summary>
    public KXPooledListT<T> GetAllEx<T>(string owner) where T : BaseBean
    {
        RunTimeFrozenChecker.CheckIfFrozen<T>(nameof(GetAll));
        return values?.GetAllEx<T>(owner) ?? KXPooledList.Create<T>(owner);
    }

    /// <summary>As <see cref="GetAllEx"/>; the end of the loop disposes of the list.</summary>
    public IEnumerable<T> EnumAllEx<T>(string owner) where T : BaseBean
    {
        var all = GetAllEx<T>(owner);
        try
        {
            for (var i = 0; i < all.Count; i++)
                yield return all[i];
        }
        finally
        {
            all.Dispose();
        }
    }

    /// <summary>The first for which the condition holds.</summary>
    public T? Find<T>(object? state, Func<object?, T, bool> condition) where T : BaseBean
    {
        RunTimeFrozenChecker.CheckIfFrozen<T>(nameof(Find));
        return values?.Find(state, condition);
    }

    public List<T> Filter<T, TState>(TState state, Func<TState, T, bool> condition) where T : BaseBean =>
        SelectPL<T, TState, T>("ConfigTable.Filter", state, (its, bean) => (condition(its, bean), bean)).ToListAndDispose();

    public List<TR> Select<T, TState, TR>(TState state, Func<TState, T, bool> condition, Func<T, TR> projection) where T : BaseBean =>
        SelectPL<T, TState, TR>("ConfigTable.Select", state, (its, bean) => condition(its, bean) ? (true, projection(bean)) : default)
            .ToListAndDispose();

    /// <summary>The caller disposes of the list.</summary>
    /// <param name="condition">Whether to take a row, and what of it.</param>
    public KXPooledListT<TR> SelectPL<T, TState, TR>(string owner, TState state, Func<TState, T, (bool, TR)> condition)
        where T : BaseBean
    {
        var taken = KXPooledList.Create<TR>(owner);
        try
        {
            foreach (var bean in EnumAllEx<T>("ConfigTable.Select"))
                if (condition(state, bean) is (true, var result))
                    taken.Add(result);
        }
        catch
        {
            taken.Dispose();
            throw;
        }
        return taken;
    }

    public T? GetAt<T>(int index) where T : BaseBean => values?.GetAt<T>(index);
    public int GetCount<T>() where T : BaseBean => values?.GetCount(typeof(T)) ?? 0;

    public T? GetRandom<T>() where T : BaseBean
    {
        RunTimeFrozenChecker.CheckIfFrozen<T>(nameof(GetRandom));
        return values?.GetRandom<T>(Random.Shared);
    }
}

public static class ConfigTableBaicConfig
{
    /// <summary>Rows are loaded but not bound.</summary>
    public static bool SkipInitBindDevOnly { get; set; }
}
