namespace KXFrameWork.Common;

/// <summary>
/// Makes the one instance of a class at the first read and puts it into the class's slot. Both happen under the slot's
/// lock: the slot may be asking for the instance on another thread. A failed constructor is tried again.
/// </summary>
internal static class SingletonHolder<T> where T : class, new()
{
    private static volatile T? instance;
    private static bool making;
    private static bool awaitingConstructor;

    public static T Instance => instance ?? Make();

    /// <summary>Every constructor calls this: only the one that <see cref="Make"/> runs may pass.</summary>
    public static void Admit(string kind)
    {
        if (Monitor.IsEntered(Solo<T>.SyncObj) && awaitingConstructor)
        {
            awaitingConstructor = false;
            return;
        }
        _ = Instance;
        throw new Exception($"程序编写错误，{kind}<{typeof(T)}>只可以通过.Instance来引用。");
    }

    private static T Make()
    {
        lock (Solo<T>.SyncObj)
        {
            if (instance is { } found)
                return found;
            Mini.ThrowIfTrue(making, "程序编写错误，{0}的构造函数引用了自己的Instance", typeof(T));
            making = awaitingConstructor = true;
            try
            {
                var made = New<T>.Make();
                Solo<T>.Bind(made);
                return instance = made;
            }
            finally
            {
                making = awaitingConstructor = false;
            }
        }
    }
}
