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

/// <summary>One T for the process, made at the first read.</summary>
public static class GlobalLazy<T> where T : class, new()
{
    private static readonly Lazy<T> lazy = new(New<T>.Make);

    public static T I => lazy.Value;
}

internal sealed class GlobalImpl<T>(string memo)
{
    private static readonly bool trace = KXRuntimeOptions.Has("Log_TraceGlobal", false);

    private readonly object syncObj = new();
    private volatile Lazy<T>? lazy;
    private bool registered;

    public T? I => lazy is { } current ? current.Value : default;

    /// <summary>The next read makes a new value. With <paramref name="autoResetWhenplay"/> this holds for good.</summary>
    /// <param name="autoResetWhenplay">Every session of play gets a value of its own.</param>
    /// <param name="afterBooted">It gets it when everything that play needs is there, not when play begins.</param>
    public void Set(Func<T> factory, bool autoResetWhenplay, bool afterBooted)
    {
        ArgumentNullException.ThrowIfNull(factory);
        lock (syncObj)
        {
            if (registered)
                throw new AppCodeBugException($"APP代码BUG：Global<{typeof(T)}>在autoResetBeforePlay的情况下只能Set一次");
            Renew();
            if (!autoResetWhenplay)
                return;
            registered = true;
            ApplicationEventHub.OnExitEditMode += Clear;
            if (afterBooted)
                ApplicationEventHub.OnPlayModeBooted += Renew;
            else
                ApplicationEventHub.OnStartPlay += Renew;
        }

        void Renew()
        {
            lazy = new(factory);
            Mini.Info(trace, memo + " 被设置");
        }
    }

    private void Clear()
    {
        lazy = null;
        Mini.Info(trace, memo + " 被清理");
    }
}

/// <summary>Shows a global string on the console for a second, now and in each session of play.</summary>
internal sealed class GlobalDemo(string name, string line)
{
    private readonly InterlockedFlag begun = new();
    private int made;

    public void Do(Action<Func<string>> set, Func<string?> read)
    {
        Mini.ThrowIfFalse(begun.TrySetFlag(), "程序编写错误，" + name + ".Demo不能重入");
        set(() => Mini.GetPoet(made++));
        OnPlayInvoker.DoNowAndRegister(() => Task.Run(async () =>
        {
            for (var i = 0; i < 10; i++)
            {
                await Task.Delay(100).ConfigureAwait(false);
                Mini.Info(line, read());
            }
        }).CatchAndLog());
    }
}
