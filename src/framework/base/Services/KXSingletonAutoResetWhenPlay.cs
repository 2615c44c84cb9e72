namespace KXFrameWork.Common;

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
