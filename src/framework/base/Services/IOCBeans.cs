namespace KXFrameWork.Common;

/// <summary>A singleton that the container knows by one interface.</summary>
public abstract class IOCBeanSimple<T, TAs> : KXSingleton<T> where T : IOCBeanSimple<T, TAs>, TAs, new() where TAs : class
{
    public static void Register() => Container.Register<TAs>(static () => Instance);
}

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

/// <summary>Names the class that serves as TAs, in a module that this one doesn't refer to.</summary>
public abstract class IOCDynamicBean<T, TAs> : KXSingleton<T> where T : IOCDynamicBean<T, TAs>, new() where TAs : class
{
    protected abstract string AssemblyName { get; }
    protected abstract string ClassFullName { get; }

    /// <summary>Binds the service; a module or class that is missing is only told.</summary>
    public static void Do()
    {
        var (module, type) = (Instance.AssemblyName, Instance.ClassFullName);
        if (ReflectionHelpers.TryRegisterThisTypeInAssembly<TAs>(module, type, out var msg))
            Mini.Info("[" + type + "@" + module + "] 注册成功");
        else
            Mini.Warn(msg);
    }
}

/// <summary>A bean that does nothing, for self-tests of the container.</summary>
public class FixtureDummyImpl : IOCBeanComplex<FixtureDummyImpl>, IContainerTestDummy, IContainerTestDummy2
{
    public virtual void Do() { }
    public virtual void Do2() { }
}

public interface IContainterTestDummy0
{
    string? Name { get; set; }
}

/// <summary>For self-tests of the container, which resolve it by type.</summary>
public class Dummy0 : IContainterTestDummy0
{
    public string? Name { get; set; }
}
