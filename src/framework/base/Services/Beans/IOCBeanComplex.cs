namespace KXFrameWork.Common;

/// <summary>
/// A singleton that the container knows by all its interfaces. <see cref="KXRegisterOnlyContainerAwareAttribute"/> and
/// <see cref="KXRegisterClassAttribute"/> make it fewer or more.
/// </summary>
public abstract class IOCBeanComplex<T> : KXSingleton<T> where T : IOCBeanComplex<T>, new()
{
    public static void Register()
    {
        var onlyAware = typeof(T).SafeIsDefined(typeof(KXRegisterOnlyContainerAwareAttribute));
        foreach (var one in typeof(T).GetInterfaces())
            if (one != typeof(IContainerAware) && (!onlyAware || typeof(IContainerAware).IsAssignableFrom(one)))
                Container.RegisterG(one, static () => Instance);
        if (typeof(T).SafeIsDefined(typeof(KXRegisterClassAttribute)))
            Container.RegisterG(typeof(T), static () => Instance);
    }
}
