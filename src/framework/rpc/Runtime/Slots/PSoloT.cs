namespace KXFrameWork.Common;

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
