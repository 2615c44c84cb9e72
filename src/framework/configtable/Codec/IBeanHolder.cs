namespace KXFrameWork.ConfigTable;

/// <summary>The rows of one set of tables, by type and key. Asking for what isn't there gives null or nothing.</summary>
public interface IBeanHolder : IDisposable
{
    /// <summary>New rows can be put among these.</summary>
    bool SupportUpdate { get; }

    /// <summary>The rows themselves, not a copy; null when they aren't all made.</summary>
    Dictionary<Type, Dictionary<string, BaseBean>>? NewBeanDict { get; }

    BaseBean? Get(Type type, string key);

    /// <summary>Null or nothing for a type without rows.</summary>
    IEnumerable<BaseBean>? GetAll(Type type);

    IEnumerable<T> GetAll<T>() where T : BaseBean;

    /// <summary>The caller disposes of the list.</summary>
    KXPooledListT<T> GetAllEx<T>(string owner) where T : BaseBean;

    /// <summary>The first for which the condition holds.</summary>
    T? Find<T>(object? state, Func<object?, T, bool> condition) where T : BaseBean;

    T? GetRandom<T>(Random random) where T : BaseBean;
    T? GetAt<T>(int index) where T : BaseBean;

    int TypeCount { get; }
    int GetCount(Type type);
    int AllCount { get; }

    /// <summary>True when there was nothing to remove.</summary>
    bool TryRemove(Type type, string key);

    /// <summary>True when it replaced a row.</summary>
    bool TryAdd(BaseBean bean);

    /// <summary>Each row is bound when it is made.</summary>
    bool LazyInitBind { get; }
}
