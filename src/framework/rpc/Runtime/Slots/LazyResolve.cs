namespace KXFrameWork.Common;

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
