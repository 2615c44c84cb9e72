namespace MLib;

/// <summary>What an object pool did.</summary>
public struct KXPoolStatus
{
    public int Spawned;
    public int Returned;

    /// <summary>Made because the pool had none, or in advance.</summary>
    public int Newed;

    /// <summary>Given back and dropped, because the pool was full or closed.</summary>
    public int Trashed;

    public readonly string Info => $"建{Newed} 用{Spawned} 还{Returned} 丢{Trashed}";
    public readonly string InfoEx => !Complete ? $"✗[{Info}]" : Spawned < 1 ? "○" : $"✓[{Info}]";

    /// <summary>Everything that was handed out has come back.</summary>
    public readonly bool Complete => Spawned - Returned == Trashed;

    /// <summary>Adds the other's numbers; several threads may do so at once.</summary>
    public void Combine(KXPoolStatus s2)
    {
        Interlocked.Add(ref Spawned, s2.Spawned);
        Interlocked.Add(ref Returned, s2.Returned);
        Interlocked.Add(ref Newed, s2.Newed);
        Interlocked.Add(ref Trashed, s2.Trashed);
    }

    public void Reset() => this = default;
}
