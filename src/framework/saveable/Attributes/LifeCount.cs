using System.Collections.Concurrent;

namespace KXFrameWork.SPojo;

/// <summary>How many objects of a class were made and disposed. Those that were only forgotten count as alive.</summary>
public sealed class LifeCount
{
    private static readonly ConcurrentDictionary<Type, LifeCount> all = [];

    private int created, destroyed, noSubmit;

    /// <summary>The counts of all classes in the program.</summary>
    public static IReadOnlyDictionary<Type, LifeCount> All => all;

    /// <summary>The objects of all classes that are alive.</summary>
    public static int InstanceCount => all.Values.Sum(static one => one.Lived);

    /// <summary>How many of all objects are temporary.</summary>
    public static int NoSubmitCount => all.Values.Sum(static one => one.NoSubmit);

    public static int SubmitCount => InstanceCount - NoSubmitCount;

    public int Created => created;
    public int Destroyed => destroyed;
    public int Lived => created - destroyed;

    /// <summary>How many of those alive are temporary.</summary>
    public int NoSubmit => noSubmit;

    internal static LifeCount Of(Type type) => all.GetOrAdd(type, static _ => new());

    internal void AddInstance() => Interlocked.Increment(ref created);
    internal void IgnoreSubmitCalledOne() => Interlocked.Increment(ref noSubmit);

    internal void SubInstance(bool temporary)
    {
        Interlocked.Increment(ref destroyed);
        if (temporary)
            Interlocked.Decrement(ref noSubmit);
    }
}
