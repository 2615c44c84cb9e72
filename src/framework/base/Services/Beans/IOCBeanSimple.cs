namespace KXFrameWork.Common;

/// <summary>A singleton that the container knows by one interface.</summary>
public abstract class IOCBeanSimple<T, TAs> : KXSingleton<T> where T : IOCBeanSimple<T, TAs>, TAs, new() where TAs : class
{
    public static void Register() => Container.Register<TAs>(static () => Instance);
}
