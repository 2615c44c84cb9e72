namespace KXFrameWork.Common;

/// <summary>The process's way to make a T; each read makes one.</summary>
public static class GlobalF<T> where T : class
{
    private static Func<T>? factory;

    /// <summary>Null until a factory is set.</summary>
    public static T? New => factory?.Invoke();

    public static void Set(Func<T>? newFactory) => factory = newFactory;
}

/// <summary>As <see cref="GlobalF{T}"/>, apart for each domain.</summary>
public static class GlobalF<TDomain, T> where T : class
{
    private static Func<T>? factory;

    /// <inheritdoc cref="GlobalF{T}.New"/>
    public static T? New => factory?.Invoke();

    public static void Set(Func<T>? newFactory) => factory = newFactory;
}

public static class GlobalF
{
    private static readonly GlobalDemo demo = new(nameof(GlobalF), "新创建字符串 [ {0} ]");

    /// <summary>Each read has another string.</summary>
    public static void Demo() => demo.Do(GlobalF<string>.Set, () => GlobalF<string>.New);
}
