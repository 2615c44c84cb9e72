namespace KXFrameWork.Common;

/// <summary>A class with one instance, made at the first read of <see cref="Instance"/>.</summary>
public abstract class KXSingleton<T> : IKXSingletonTag where T : KXSingleton<T>, new()
{
    protected KXSingleton() => SingletonHolder<T>.Admit("KXSingleton");

    public static T Instance => SingletonHolder<T>.Instance;
    public static T I => Instance;
    public static T SafeInstance => Instance;
}

/// <summary>The one implementation of a service interface, seen as that interface.</summary>
public abstract class SingletonI<T, TAs> : IKXSingletonTag where T : SingletonI<T, TAs>, TAs, new() where TAs : class
{
    protected SingletonI() => SingletonHolder<T>.Admit("SingletonI");

    public static TAs Instance => SingletonHolder<T>.Instance;
    public static TAs I => Instance;
    public static TAs SafeInstance => Instance;
}

/// <summary>An instance for one session of play: dropped at each start of play, made anew when it is next read.</summary>
public abstract class KXSingletonAutoResetWhenPlay<T> where T : class, new()
{
    private static readonly object syncObj = new();
    private static readonly InterlockedFlag subscribed = new();
    private static T? instance;

    protected KXSingletonAutoResetWhenPlay()
    {
        if (subscribed.TrySetFlag())
            ApplicationEventHub.OnStartPlay += Reset;
    }

    public static T Instance
    {
        get
        {
            lock (syncObj)
                return instance ??= New<T>.Make();
        }
    }

    public static T I => Instance;
    public static T SafeInstance => Instance;

    private static void Reset()
    {
        lock (syncObj)
            instance = null;
    }
}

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

/// <summary>A class makes one of itself in its constructor to allow a single instance for the life of the process.</summary>
public sealed class SingletonWatcher<T>
{
    private static readonly InterlockedFlag created = new();

    public SingletonWatcher()
    {
        if (!created.TrySetFlag())
            throw new Exception($"[{typeof(T)}] 只能创建一次");
    }
}
