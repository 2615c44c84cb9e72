namespace KXFrameWork.ConfigTable;

/// <summary>Remembers the <see cref="IndexedAttribute">indexed</see> rows that a thread makes while it loads a table.</summary>
public sealed class LoadContext
{
    private const int FirstCapacity = 4096;

    [ThreadStatic] private static LoadContext? ofThread;

    private readonly Dictionary<Type, bool> isIndexed = [];
    private List<BaseBean>? created;

    private LoadContext() { }

    /// <summary>For all threads. Set it at boot; nothing turns it off again.</summary>
    public static bool GlobalEnableIndex { get; set; }

    /// <summary>The calling thread's own.</summary>
    public static LoadContext I => ofThread ??= new();

    /// <summary>For what this thread loads.</summary>
    public bool EnableIndex { get; set; }

    public void TryIndex(BaseBean bb)
    {
        if (GlobalEnableIndex && EnableIndex && IsIndexed(bb.GetType()))
            (created ??= new(FirstCapacity)).Add(bb);
    }

    public void Forget(IReadOnlySet<BaseBean> rows) => created?.RemoveAll(rows.Contains);

    /// <summary>Hands over the rows remembered since the last call.</summary>
    public List<BaseBean>? Reset()
    {
        var taken = created;
        created = null;
        return taken;
    }

    private bool IsIndexed(Type type)
    {
        if (!isIndexed.TryGetValue(type, out var known))
            isIndexed.Add(type, known = type.IsDefined(typeof(IndexedAttribute), inherit: false));
        return known;
    }
}
