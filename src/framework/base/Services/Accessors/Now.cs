namespace KXFrameWork.Common;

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
