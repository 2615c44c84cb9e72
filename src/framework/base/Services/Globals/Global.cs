namespace KXFrameWork.Common;

/// <summary>A value of the process that a factory makes at the first read.</summary>
public static class Global<T>
{
    private static readonly GlobalImpl<T> impl = new($"Global<{typeof(T)}>");

    /// <summary>Null until a factory is set.</summary>
    public static T? I => impl.I;

    /// <inheritdoc cref="GlobalImpl{T}.Set"/>
    public static void Set(Func<T> factory, bool autoResetWhenplay, bool afterBooted) =>
        impl.Set(factory, autoResetWhenplay, afterBooted);
}

/// <summary>As <see cref="Global{T}"/>, apart for each domain.</summary>
public static class Global<TDomain, T>
{
    private static readonly GlobalImpl<T> impl = new($"Global<{typeof(TDomain)},{typeof(T)}>");

    /// <inheritdoc cref="Global{T}.I"/>
    public static T? I => impl.I;

    /// <inheritdoc cref="GlobalImpl{T}.Set"/>
    public static void Set(Func<T> factory, bool autoResetWhenplay, bool afterBooted) =>
        impl.Set(factory, autoResetWhenplay, afterBooted);
}

public static class Global
{
    private static readonly GlobalDemo demo = new(nameof(Global), "全局字符串 [ {0} ]");

    /// <summary>A session of play keeps its string.</summary>
    public static void Demo() => demo.Do(make => Global<string>.Set(make, true, false), () => Global<string>.I);
}
