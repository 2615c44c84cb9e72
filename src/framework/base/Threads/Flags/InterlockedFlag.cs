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
