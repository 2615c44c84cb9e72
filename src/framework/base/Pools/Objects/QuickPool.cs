namespace MLib;

/// <summary>The pool of a type for the whole process.</summary>
public static class QuickPool<T> where T : class, ICanBePooled, new()
{
    public static readonly PoolByBag<T> I;

    // Not an initialiser: those may run early, before the user of the pool has set its size.
    static QuickPool()
    {
        I = new(QuickPoolConfig<T>.MaxSize);
        QuickPoolConfig<T>.Inited = true;
    }
}
