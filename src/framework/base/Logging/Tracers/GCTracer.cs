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
