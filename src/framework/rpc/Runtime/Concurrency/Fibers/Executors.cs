namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Runs what a fiber hands it, on the calling thread.</summary>
public interface IExecutor
{
    void Execute(List<IKXCallable> toExecute);
    void Execute(IKXCallable toExecute);
}

/// <summary>Runs work in order until it is switched off, and counts it in <see cref="ExecutorCounters"/>.</summary>
public abstract class AbstractExecutor : IExecutor
{
    private volatile bool running = true;

    public bool IsEnabled
    {
        get => running;
        set => running = value;
    }

    public void Execute(List<IKXCallable> toExecute)
    {
        var next = 0;
        var counted = ExecutorConfig.EnableCounter;
        if (counted)
            ExecutorCounters.Call(toExecute.Count);
        try
        {
            while (next < toExecute.Count && IsEnabled)
                Run(toExecute[next++], counted);
        }
        finally
        {
            if (counted && next < toExecute.Count)
                Drop(toExecute.Count - next);
        }
    }

    public void Execute(IKXCallable toExecute) => Execute([toExecute]);

    protected abstract void ExecuteInner(IKXCallable action);

    /// <summary>Counts calls that were asked for and won't run.</summary>
    private protected virtual void Drop(int count) => ExecutorCounters.Call(-count);

    private void Run(IKXCallable action, bool counted)
    {
        if (!counted)
        {
            ExecuteInner(action);
            return;
        }
        ExecutorCounters.Begin();
        try
        {
            ExecuteInner(action);
        }
        finally
        {
            ExecutorCounters.End();
        }
    }
}

/// <summary>What an action throws ends its batch and reaches the caller.</summary>
public sealed class DefaultExecutor : AbstractExecutor
{
    protected override void ExecuteInner(IKXCallable action) => action.Call();
}

public static class ExecutorConfig
{
    /// <summary>Whether executors count in <see cref="ExecutorCounters"/>.</summary>
    public static bool EnableCounter { get; set; } = true;
}

/// <summary>What all executors of the process were called for and did.</summary>
public static class ExecutorCounters
{
    private static int called;
    private static int executed;
    private static int running;
    private static int skipped;

    public static int Called => Volatile.Read(ref called);
    public static int Executed => Volatile.Read(ref executed);
    public static int Running => Volatile.Read(ref running);

    /// <summary>Left out, as the executor was switched off.</summary>
    public static int Skipped => Volatile.Read(ref skipped);
    public static int Pending => Called - Executed - Running;

    /// <summary>Starts new sums; what is pending stays so.</summary>
    public static void Reset()
    {
        var done = Executed;
        Interlocked.Add(ref called, -done);
        Interlocked.Add(ref executed, -done);
        Volatile.Write(ref skipped, 0);
    }

    internal static void Call(int count) => Interlocked.Add(ref called, count);
    internal static void Skip(int count) => Interlocked.Add(ref skipped, count);
    internal static void Begin() => Interlocked.Increment(ref running);

    internal static void End()
    {
        Interlocked.Decrement(ref running);
        Interlocked.Increment(ref executed);
    }
}

/// <summary><see cref="ExecutorCounters"/> as an object, for what shows objects.</summary>
public sealed class ExecutorInfoHolder
{
    public static readonly ExecutorInfoHolder Instance = new();

    private ExecutorInfoHolder() { }

    public int Pending => ExecutorCounters.Pending;
    public int Running => ExecutorCounters.Running;
    public int Executed => ExecutorCounters.Executed;
}

public sealed class QueueFullException : Exception
{
    public QueueFullException(string message) : base(message) { }

    public QueueFullException(int depth) : base($"Attempted to enqueue item into full queue: {depth}") => Depth = depth;

    public int Depth { get; }
}

public interface IThreadPool
{
    void Queue(Action callback);

    /// <param name="context">Names the work for those who look at what runs.</param>
    void Queue(string? context, Action callback);
}

public sealed class DefaultThreadPool : IThreadPool
{
    private static int totalQueued;

    public static int TotalQueued => Volatile.Read(ref totalQueued);

    public void Queue(Action callback) => Queue("NA", callback);

    public void Queue(string? context, Action callback)
    {
        if (DefaultTheadPoolConfig.EnableCounter)
            Interlocked.Increment(ref totalQueued);
        if (!KXThreadPool.QueueAction("PF_" + context, callback))
            throw new QueueFullException("Unable to add item to pool: " + callback.Target);
    }

    internal static void ResetCounters() => Volatile.Write(ref totalQueued, 0);
}

public static class DefaultTheadPoolConfig
{
    public static bool EnableCounter { get; set; } = true;
}
