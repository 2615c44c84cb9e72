namespace KXFrameWork.Common;

/// <summary>The tasks of an application by name, for those who look at what runs.</summary>
public static class TickedTaskAppDB
{
    private static readonly Dictionary<string, HashSet<ITickedTask>> tasks = [];
    private static long total;

    /// <summary>All that were ever added.</summary>
    public static long Total => Volatile.Read(ref total);

    public static void Add(ITickedTask t)
    {
        lock (tasks)
        {
            total++;
            tasks.GetOrAdd(t.NameDbgOnly ?? "", static () => []).Add(t);
        }
    }

    public static void Remove(ITickedTask t)
    {
        lock (tasks)
            tasks.GetOrAdd(t.NameDbgOnly ?? "", static () => []).Remove(t);
    }

    public static TickedTaskAppStatus Dump()
    {
        lock (tasks)
            return new TickedTaskAppStatus
            {
                Total = total,
                Tasks = tasks.ToDictionary(static one => one.Key, static one => one.Value.Count),
            }.CalcCount();
    }
}
