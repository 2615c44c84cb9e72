namespace MLib;

/// <summary>A flag that exactly one caller sets, once.</summary>
public sealed class InterlockedFlag
{
    private int value;

    public bool Value => Volatile.Read(ref value) == 1;
    public bool TrySetFlag() => Interlocked.CompareExchange(ref value, 1, 0) == 0;
}

/// <summary>One such flag for each type.</summary>
public static class InterlockedFlag<T>
{
    private static readonly InterlockedFlag flag = new();

    public static bool TrySetFlag() => flag.TrySetFlag();
}

/// <summary>Lets one in at a time and makes nobody wait.</summary>
public sealed class KXInterlockedBool
{
    private int tag;

    public bool TryEnter() => Interlocked.CompareExchange(ref tag, 1, 0) == 0;
    public void Exit() => Volatile.Write(ref tag, 0);

    /// <summary>Holds the flag until the end of a <c>using</c> block.</summary>
    /// <param name="onFail">Throws; it runs when somebody else is in.</param>
    public InterlockedBoolStrict Strict(Action onFail)
    {
        if (!TryEnter())
            onFail();
        return new(this);
    }
}

/// <summary>One such flag for each type.</summary>
public static class KXInterlockedBool<T>
{
    private static readonly KXInterlockedBool flag = new();

    public static bool TryEnter() => flag.TryEnter();
    public static void Exit() => flag.Exit();
}

/// <summary>Leaves a <see cref="KXInterlockedBool"/> when disposed.</summary>
public readonly struct InterlockedBoolStrict(KXInterlockedBool flag) : IDisposable
{
    public void Dispose() => flag.Exit();
}

/// <summary>Counts who holds something, so that others can see whether it is free.</summary>
public sealed class KXInterlockedInt
{
    private readonly Releaser releaser;
    private int tag;

    public KXInterlockedInt() => releaser = new(this);

    public int Value => Volatile.Read(ref tag);
    public bool Locked => Value > 0;
    public bool Free => Value == 0;

    public int LockOne() => Interlocked.Increment(ref tag);

    public int ReleaseOne()
    {
        var left = Interlocked.Decrement(ref tag);
        return left >= 0 ? left : throw new Exception("MW编程错误，KXInterlockedInt释放过多");
    }

    /// <summary>Holds it until the end of a <c>using</c> block.</summary>
    public IDisposable AutoRelease
    {
        get
        {
            LockOne();
            return releaser;
        }
    }

    private sealed class Releaser(KXInterlockedInt owner) : IDisposable
    {
        public void Dispose() => owner.ReleaseOne();
    }
}

/// <summary>Guards a thing that is started once and stopped once. A stopped one counts as started still.</summary>
public sealed class StartStopHelper
{
    private enum State { New, Started, Stopped }

    private volatile State state;

    public bool Started => state != State.New;
    public bool Stopped => state == State.Stopped;

    public void Start_ExceptionIfStarted(string msg)
    {
        if (Interlocked.CompareExchange(ref state, State.Started, State.New) != State.New)
            throw new Exception(msg);
    }

    public void ExceptionIfNotStarted(string msg)
    {
        if (!Started)
            throw new Exception(msg);
    }

    /// <summary>True when it had been stopped before.</summary>
    public bool Stop_ExceptionIfNotStarted(string msg) =>
        Interlocked.CompareExchange(ref state, State.Stopped, State.Started) switch
        {
            State.New => throw new Exception(msg),
            var before => before == State.Stopped,
        };
}

/// <summary>Lets one caller through per interval, whatever the number of threads that ask.</summary>
/// <param name="doFirst">Lets the first one through at once.</param>
public sealed class IntervalCtrl(TimeSpan interval, bool doFirst)
{
    private long next = doFirst ? 0 : SharedG.TS + interval.Ticks;

    public bool CanDo
    {
        get
        {
            var due = Volatile.Read(ref next);
            var now = SharedG.TS;
            return now >= due && Interlocked.CompareExchange(ref next, now + interval.Ticks, due) == due;
        }
    }
}
