namespace KXFrameWork.Common;

/// <summary>The services of the context that the program runs with. Plug-ins have their own.</summary>
public static class PSolo
{
    private static readonly Lock making = new();
    private static volatile IContainer? container;

    /// <summary>The container of the running context: none before the dispatcher is booted.</summary>
    public static IContainer Container
    {
        get
        {
            if (container is { } made)
                return made;
            lock (making)
                return container ??= ContainerImpl.CreateContainer(Dorrin.Context.Name);
        }
    }
}

/// <summary>As <see cref="Solo{T}"/>, for a service of the running context: see <see cref="PSolo"/>.</summary>
public static class PSolo<T> where T : class
{
    /// <summary>Null while nobody has bound one.</summary>
    public static T? One => PSolo.Container.TryResolve<T>();

    public static T? I => One;

    public static T Bind(T impl)
    {
        Bind(() => impl);
        return impl;
    }

    /// <param name="implType">Names the implementation for readers.</param>
    public static void Bind(Func<T?> factory, Type? implType = null) =>
        PSolo.Container.Register(_ => factory(), ReuseScope.Container, null);
}

/// <summary>A service that is made or looked up at the first read. What fails then fails at every later read, too.</summary>
public sealed class LazyResolve<T> where T : class
{
    private readonly Lazy<T> lazy;

    private LazyResolve(Func<T> factory) => lazy = new(factory);

    public T Value => lazy.Value;

    public static LazyResolve<T> Create(Func<T> factory) => new(factory);
    public static LazyResolve<T> Create() => new(Activator.CreateInstance<T>);
    public static LazyResolve<T> CreateInContainer() => new(static () => Container.Resolve<T>()!);
    public static LazyResolve<T> CreateInContainer(IContainer container) => new(() => container.Resolve<T>()!);
}
