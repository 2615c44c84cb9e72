namespace KXFrameWork.Common;

/// <summary>A service of the container, looked up until it is found and then kept.</summary>
public static class The<T> where T : class
{
    private static T? instance;

    public static bool Exists => May is not null;
    public static T? May => Volatile.Read(ref instance) ?? TryInit();
    public static T One => May ?? throw new Exception($"程序编写错误：[{typeof(T)}] 没有注册");

    public static T? TryInit()
    {
        var found = Container.TryResolve<T>();
        return Interlocked.CompareExchange(ref instance, found, null) ?? found;
    }

    /// <summary>Does it only when there is a service.</summary>
    public static void SafeDo(Action<T> action)
    {
        if (May is { } found)
            action(found);
    }

    /// <inheritdoc cref="SafeDo(Action{T})"/>
    public static TR? SafeDo<TR>(Func<T, TR?> function) => May is { } found ? function(found) : default;

    public static void ThrowIfNone() => Mini.ThrowIfTrue(May is null, "程序编写错误：没有注册 [{0}]", typeof(T));
}
