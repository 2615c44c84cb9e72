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

/// <summary>A service of the container, looked up anew each time: for those registered to be made for each resolve.</summary>
public static class Now<T> where T : class
{
    public static bool Exists => May is not null;
    public static T? May => Container.TryResolve<T>();

    /// <summary>Null or an exception when it is missing, see <see cref="Container.HideResolveException"/>.</summary>
    public static T? One
    {
        get
        {
            try
            {
                return Container.Resolve<T>();
            }
            catch (Exception e)
            {
                throw new Exception(Missing, e);
            }
        }
    }

    private static string Missing => $"程序编写错误：没有注册 [{typeof(T)}]";

    /// <summary>Does it only when there is a service.</summary>
    public static void SafeDo(Action<T> action)
    {
        if (May is { } found)
            action(found);
    }

    /// <inheritdoc cref="SafeDo(Action{T})"/>
    public static TR? SafeDo<TR>(Func<T, TR?> function) => May is { } found ? function(found) : default;

    public static void ThrowIfNone() => Mini.ThrowIfTrue(May is null, Missing);
}

/// <summary>Short for <see cref="SingletonAutoReResolveWhenPlay{TI}"/>.</summary>
public static class TheEx<TI> where TI : class
{
    public static TI? I => SingletonAutoReResolveWhenPlay<TI>.I;
}

/// <summary>A service that each session of play looks up once.</summary>
public static class SingletonAutoReResolveWhenPlay<TI> where TI : class
{
    private static IHasInstance<TI>? holder;

    public static TI? I =>
        LazyInitializer.EnsureInitialized(ref holder, static () => SingletonAutoReResolveWhenPlay.Create<TI>(null)).I;
}

public static class SingletonAutoReResolveWhenPlay
{
    /// <param name="tireDownWhenExitEdit">Gets the service between two sessions, before it is let go.</param>
    public static IHasInstance<T> Create<T>(Action<T?>? tireDownWhenExitEdit) where T : class =>
        new SingletonAutoReResolveWhenPlayImp<T>(tireDownWhenExitEdit);
}

internal sealed class SingletonAutoReResolveWhenPlayImp<T> : IHasInstance<T> where T : class
{
    public SingletonAutoReResolveWhenPlayImp(Action<T?>? tireDownWhenExitEdit)
    {
        I = Container.Resolve<T>();
        ApplicationEventHub.OnPlayModeBooted += () => I = Container.Resolve<T>();
        ApplicationEventHub.OnExitEditMode += () =>
        {
            tireDownWhenExitEdit?.Invoke(I);
            I = null;
        };
    }

    public T? I { get; private set; }
}

public static class TypeStr<T>
{
    /// <summary>The type's full name, without the assemblies of type arguments: other processes read it.</summary>
    public static readonly string I = typeof(T).ToString();
}
