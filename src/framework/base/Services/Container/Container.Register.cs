namespace KXFrameWork.Common;

public static partial class Container
{
    public static void Register<T, TAs>() where T : class, TAs, new() where TAs : class
    {
        WarnIfNeedless<TAs>(typeof(T));
        Register<TAs>(New<T>.Make);
    }

    public static void Register<TAs>(Func<TAs?> factory) where TAs : class
    {
        WarnIfNeedless<TAs>(typeof(TAs));
        Register<TAs>(_ => factory(), ReuseScope.Container, null);
    }

    public static IContainer? Register<T>(
        Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class
    {
        if (scope == ReuseScope.Container)
            WarnIfNeedless<T>(typeof(T));
        if (!TryInitIf())
            return null;
        ContainerDebug.Registering(typeof(T), null);
        return Locator!.Register(factory, scope, initializer);
    }

    /// <param name="name">Null registers the T that has no name.</param>
    public static IContainer? Register<T>(
        string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class
    {
        if (!TryInitIf())
            return null;
        ContainerDebug.Registering(typeof(T), name);
        return Locator!.Register(name, factory, scope, initializer);
    }

    // The same for a type that is known only at run time.

    public static IContainer? RegisterG(Type type, Func<object?> factory) => RegisterG(null, type, factory);

    public static IContainer? RegisterG(
        string? name, Type type, Func<object?> factory, ReuseScope scope = ReuseScope.Container)
    {
        Func<string?, Func<IContainer, object?>, ReuseScope, Action<IContainer, object>?, IContainer?> register = RegisterInner;
        return (IContainer?)ContainerAotHelpers.CallAs(
            type, register, name, ContainerAotHelpers.CreateFuncG(type, factory), scope, null);
    }

    public static IContainer? RegisterInner<T>(
        string? name, Func<IContainer, T?> factory, ReuseScope scope, Action<IContainer, T>? initializer) where T : class
    {
        if (scope == ReuseScope.Container)
            WarnIfNeedless<T>(typeof(T));
        return Register(name, factory, scope, initializer);
    }

    // Services say themselves what they need; the container that the program shares doesn't guess.

    public static IContainer RegisterAutoWired<T>(ReuseScope scope, Action<IContainer, T>? initializer) =>
        throw new Exception("Container.RegisterAutoWired 暂时禁用，请勿使用。");

    public static IContainer RegisterAutoWiredAs<T, TAs>(ReuseScope scope, Action<IContainer, TAs>? initializer) =>
        throw new Exception("Container.RegisterAutoWiredAse暂时禁用，请勿使用。");

    public static IContainer AutoWire(object instance) => throw new Exception("Container.AutoWire暂时禁用，请勿使用。");

    private static void WarnIfNeedless<TAs>(Type named)
    {
        if (typeof(IFreeNewSingleton).IsAssignableFrom(typeof(TAs)))
            Mini.Warn("{0}可以不注册", named);
    }
}
