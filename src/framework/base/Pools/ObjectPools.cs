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

public class KXPool1<T>(
    string owner, int initCap, int maxCap, Func<T> factory, Action<object>? beforeReturn, IKXCounter? counter = null)
    : KXPoolAbstract(owner, initCap, maxCap, beforeReturn, counter) where T : class
{
    public T SpawnOrNew() => TrySpawn() as T ?? CreateNew();
    public override T CreateNew() => factory();
}

public class KXPool<T> : KXPool1<T> where T : class, new()
{
    public KXPool(string owner, int initCap, int maxCap, IKXCounter? counter = null)
        : base(owner, initCap, maxCap, New<T>.Make, null, counter) { }

    /// <param name="beforeReturn">Sees every object that is given back, also when the pool is full.</param>
    public KXPool(string owner, int initCap, int maxCap, Action<T> beforeReturn, IKXCounter? counter = null)
        : base(owner, initCap, maxCap, New<T>.Make, value => beforeReturn((value as T)!), counter) { }

    public KXPool(string owner, int preCreate, int initCap, int maxCap, Action<T> beforeReturn, IKXCounter? counter = null)
        : this(owner, initCap, maxCap, beforeReturn, counter) => PreCreate(preCreate);
}

/// <summary>For one thread.</summary>
public class SimpleObjectPool<T>(int maxCount, Func<T> factory, Action<T> resetAction)
{
    private readonly Stack<T> idle = new(maxCount);

    public KXPoolStatus Status;

    public SimpleObjectPool(int preCreateCount, int maxCount, Func<T> factory, Action<T> resetAction)
        : this(maxCount, factory, resetAction) => PreCreate(preCreateCount);

    /// <summary>Has so many ready, also more than the pool keeps later.</summary>
    public void PreCreate(int count)
    {
        while (idle.Count < count)
        {
            idle.Push(factory());
            Status.Newed++;
        }
    }

    public T Spawn()
    {
        Status.Spawned++;
        if (idle.TryPop(out var found))
            return found;
        Status.Newed++;
        return factory();
    }

    public void Despawn(T t)
    {
        resetAction(t);
        if (idle.Count < maxCount)
        {
            Status.Returned++;
            idle.Push(t);
        }
        else
            Status.Trashed++;
    }
}

/// <summary>A <see cref="SimpleObjectPool{T}"/> that makes its objects as <see cref="Factory{T}"/> says.</summary>
public class EasyObjectPool<T> : SimpleObjectPool<T> where T : new()
{
    public EasyObjectPool(int maxCount, Action<T> resetAction) : base(maxCount, Factory<T>.I, resetAction) { }

    public EasyObjectPool(int preCreateCount, int maxCount, Action<T> resetAction)
        : base(preCreateCount, maxCount, Factory<T>.I, resetAction) { }
}
