namespace KXFrameWork.Common;

/// <summary>A class with one instance, made at the first read of <see cref="Instance"/>.</summary>
public abstract class KXSingleton<T> : IKXSingletonTag where T : KXSingleton<T>, new()
{
    protected KXSingleton() => SingletonHolder<T>.Admit("KXSingleton");

    public static T Instance => SingletonHolder<T>.Instance;
    public static T I => Instance;
    public static T SafeInstance => Instance;
}
