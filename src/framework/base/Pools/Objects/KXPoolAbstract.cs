namespace MLib;

/// <summary>
/// Idle objects in a <see cref="KXPooledList"/>, for one thread; threads that share a pool lock its
/// <see cref="SyncObj"/>. It starts to keep objects with the first that is asked for.
/// </summary>
public abstract class KXPoolAbstract(
    string owner, int initCap, int maxCap, Action<object>? beforeReturn = null, IKXCounter? counter = null) : IDisposable
{
    public readonly object SyncObj = new();
    public readonly string Owner = owner;
    public readonly IKXCounter? Counter = counter;
    public KXPoolStatus TheStatus;

    private KXPooledList idle;

    protected KXPoolAbstract(string owner, int initCap, int maxCap, IKXCounter? counter)
        : this(owner, initCap, maxCap, null, counter) { }

    public KXPooledList PooledListDebugOnly => idle;

    /// <summary>Null when the caller is to make one.</summary>
    public object? TrySpawn()
    {
        Open();
        TheStatus.Spawned++;
        var found = idle.TryPopLast();
        if (found is null)
            TheStatus.Newed++;
        return found;
    }

    public void Return(object value)
    {
        beforeReturn?.Invoke(value);
        if (idle.Alive && idle.Length < maxCap)
        {
            TheStatus.Returned++;
            idle.Append(value);
        }
        else
            TheStatus.Trashed++;
    }

    /// <summary>Has so many ready, also more than the pool keeps later.</summary>
    public void PreCreate(int cap)
    {
        Open();
        while (idle.Length < cap && CreateNew() is { } made)
        {
            TheStatus.Newed++;
            idle.Append(made);
        }
    }

    public virtual object? CreateNew() => null;

    public virtual void Dispose() => Reset();

    public void Reset()
    {
        TheStatus.Reset();
        ResetBuffer();
    }

    /// <summary>Drops the idle objects; the counts stay.</summary>
    public void ResetBuffer() => idle.DisposeIf();

    private void Open()
    {
        if (!idle.Alive)
            idle = new(Owner, initCap, Counter);
    }
}
