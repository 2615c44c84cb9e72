namespace KXFrameWork.Common;

/// <summary>The one implementation of a service interface, seen as that interface.</summary>
public abstract class SingletonI<T, TAs> : IKXSingletonTag where T : SingletonI<T, TAs>, TAs, new() where TAs : class
{
    protected SingletonI() => SingletonHolder<T>.Admit("SingletonI");

    public static TAs Instance => SingletonHolder<T>.Instance;
    public static TAs I => Instance;
    public static TAs SafeInstance => Instance;
}
