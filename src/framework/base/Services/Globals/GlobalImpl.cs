namespace KXFrameWork.Common;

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
