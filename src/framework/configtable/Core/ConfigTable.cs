using KXFrameWork.ConfigTable.Inner;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// The game's design data, by row type and key. Rows are shared: read them, never change them. What isn't there is null.
/// </summary>
public static class ConfigTable
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("CT");

    private static readonly Lazy<CTContext> context = new(static () =>
        new(Dorrin.Context.Name, PSolo.Container, Dorrin.Context, CT.EnableSubBeanIndex));

    private static volatile Lazy<ConfigTableBasic> instance = NewInstance();

    static ConfigTable()
    {
        if (PlatformAware.EngineContext)
            ApplicationEventHub.OnStartPlay += DisposeAndCreateNew;
    }

    public static CTContext Context => context.Value;
    public static ConfigTableBasic Instance => instance.Value;

    public static LoadStatus Status => Instance.Status;

    /// <summary>Loads the tables. What was wrong is in the log.</summary>
    /// <param name="tag">Of a bundle, if the program has several.</param>
    public static LoadStatus InitSync(string? tag) => Instance.InitSync(null, tag, update: false);

    /// <summary>Loads the tables on another thread; <see cref="IsInited"/> tells when that has ended. Fails if they are there.</summary>
    /// <inheritdoc cref="InitSync"/>
    public static void StartInitAsync(string? tag) => Instance.StartInitAsync(null, tag, update: false);

    /// <summary>Loads the tables however often that was done before.</summary>
    /// <param name="update">Keeps rows that aren't in the file.</param>
    /// <inheritdoc cref="InitSync"/>
    public static LoadStatus ForceReSync(string? tag, bool update) => Instance.ForceReSync(null, tag, update);

    /// <summary>A load has ended, well or not.</summary>
    public static bool IsInited() => instance is { IsValueCreated: true, Value.IsInited: true };

    public static T? Get<T>(string? key) where T : BaseBean
    {
        if (logger.IsTraceEnabled)
            logger.Trace("{0} {1}", typeof(T), key);
        return Instance.Get<T>(key);
    }

    public static T? Get<T>(int id) where T : BaseBean => Get<T>(id.ToString(System.Globalization.CultureInfo.InvariantCulture));

    public static IEnumerable<T> GetAll<T>() where T : BaseBean
    {
        TraceAll<T>();
        return Instance.GetAll<T>();
    }

    /// <summary>The caller disposes of the list.</summary>
    public static KXPooledListT<T> GetAllEx<T>(string owner) where T : BaseBean
    {
        TraceAll<T>();
        return Instance.GetAllEx<T>(owner);
    }

    /// <summary>A new list, which the caller may change.</summary>
    public static List<T> GetAllAsList<T>() where T : BaseBean => GetAllEx<T>(nameof(GetAllAsList)).ToListAndDispose();

    public static List<T> Filter<T, TState>(TState state, Func<TState, T, bool> condition) where T : BaseBean =>
        Instance.Filter(state, condition);

    /// <summary>Drops all rows; the next load begins from nothing. Not while one runs.</summary>
    public static void DisposeAndCreateNew()
    {
        if (instance.IsValueCreated)
            instance.Value.Dispose();
        instance = NewInstance();
    }

    private static Lazy<ConfigTableBasic> NewInstance() => new(static () => new(Context));

    private static void TraceAll<T>()
    {
        if (logger.IsTraceEnabled)
            logger.Trace("{0} ALL", typeof(T));
    }
}

public static class CT
{
    private static bool enableSubBeanIndex;

    public static CTContext Context => ConfigTable.Context;

    /// <summary>Rows within rows are found by their keys, too. Counts when it is set before the first use of the tables.</summary>
    public static bool EnableSubBeanIndex
    {
        get => enableSubBeanIndex;
        set
        {
            enableSubBeanIndex = value;
            LoadContext.GlobalEnableIndex |= value;
        }
    }
}

/// <summary>How far a set of tables is, and how each load ends. The numbers are fixed.</summary>
public enum LoadStatus
{
    NONE = 0,
    WORKING = 1,
    OK = 2,

    /// <summary>The file is missing, or can't be read.</summary>
    NULL_DATA = 3,

    UNPACK_ERROR = 4,

    /// <summary>The content of the file is damaged, or its patch doesn't fit.</summary>
    DESERILATION_ERROR = 5,

    /// <summary>A row refused its members, or the tables can't be updated.</summary>
    INITBIND_ERROR = 6,
}
