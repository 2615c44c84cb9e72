namespace KXFrameWork.Common;

/// <summary>The process's tick of 1 ms, of which there is one.</summary>
public abstract class GTimer : IDisposable
{
    private static GTimer? instance;

    protected GTimer() => _ = new SingletonWatcher<GTimer>();

    public static GTimer Instance
    {
        get => instance ?? throw new ArgumentNullException(null, "GTimer必须由派生类来初始化。");
        protected set => instance = value;
    }

    protected static bool Registered => instance is not null;

    /// <summary>Starts to tick, unless it has: the first action stays. The action must not throw.</summary>
    public abstract void InitIf(Action onTick);

    /// <summary>Ends the ticks for good.</summary>
    public abstract void Dispose();
}
