namespace KXFrameWork.Common;

/// <summary>Tells which large objects are still in memory. It keeps none of them alive.</summary>
public static class GCTracer
{
    private static readonly (WeakReference? Target, string Name)[] slots = new (WeakReference?, string)[GCTracerConfig.MaxCount];

    /// <summary>Guards all of this; who needs two answers that fit together takes it.</summary>
    public static readonly object SycnObj = new();

    /// <summary>False when there is no room for another one.</summary>
    public static bool TryAdd(string name, object obj)
    {
        lock (SycnObj)
        {
            var free = Array.FindIndex(slots, static one => one.Target is not { IsAlive: true });
            if (free < 0)
                return false;
            slots[free] = (new(obj), name);
            return true;
        }
    }

    /// <summary>How many are in memory; those that are gone free their place.</summary>
    public static int Alive
    {
        get
        {
            lock (SycnObj)
            {
                var alive = 0;
                foreach (ref var slot in slots.AsSpan())
                    if (slot.Target is { IsAlive: true })
                        alive++;
                    else
                        slot = default;
                return alive;
            }
        }
    }

    /// <summary>Counts those that are gone as well, until <see cref="Alive"/> is read.</summary>
    public static string GetInfo()
    {
        lock (SycnObj)
        {
            var alive = slots.Where(static one => one.Target is { IsAlive: true }).Select(static one => one.Name).ToList();
            return "总({0})尚未GC({1}:{2})".f(slots.Count(static one => one.Target is not null), alive.Count, alive.JoinByComma());
        }
    }

    public static void DumpIfAny()
    {
        lock (SycnObj)
        {
            if (Alive > 0)
                GetInfo().InfoToMini();
        }
    }
}

public static class GCTracerConfig
{
    private const int Default = 256;

    /// <summary>How many objects can be traced; has to be set before the first. From the option "GCTracerCount.txt".</summary>
    public static int MaxCount { get; set; } = Read();

    private static int Read() =>
        KXRuntimeOptions.Folder is not null && KXRuntimeOptions.ReadOrDefault("GCTracerCount.txt", null) is { } text
            ? Math.Max(0, text.ToInt32())
            : Default;
}

/// <summary>Finds out how many threads are in a section at the same time: <c>using (detector.NewExec)</c>.</summary>
public class ParallelLevelDetector
{
    private int currentParallel;
    private int maxParallel;

    /// <summary>The most there have been.</summary>
    public int MaxParallel
    {
        get => Volatile.Read(ref maxParallel);
        set => Volatile.Write(ref maxParallel, value);
    }

    public CounterInner NewExec
    {
        get
        {
            Mini.InterlockedMax(ref maxParallel, Interlocked.Increment(ref currentParallel));
            return new(this);
        }
    }

    public readonly struct CounterInner(ParallelLevelDetector pl) : IDisposable
    {
        public void Dispose() => Interlocked.Decrement(ref pl.currentParallel);
    }
}
