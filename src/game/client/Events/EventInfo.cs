namespace K7Engine.Runtime;

public sealed class EventInfo : EventListeners<Action>;
public sealed class EventInfo<T1> : EventListeners<Action<T1>>;
public sealed class EventInfo<T1, T2> : EventListeners<Action<T1, T2>>;
public sealed class EventInfo<T1, T2, T3> : EventListeners<Action<T1, T2, T3>>;
public sealed class EventInfo<T1, T2, T3, T4> : EventListeners<Action<T1, T2, T3, T4>>;
public sealed class EventInfo<T1, T2, T3, T4, T5> : EventListeners<Action<T1, T2, T3, T4, T5>>;

/// <summary>Who listens to one event.</summary>
public interface IEventInfo
{
    /// <summary>Gives it back to the pool.</summary>
    void Free();
}

/// <summary>
/// The listeners of one event, in the order in which they were added. A delegate is never changed in place, so a raise that
/// is under way still calls those that it began with.
/// </summary>
public abstract class EventListeners<TListener> : IEventInfo, IMemory where TListener : Delegate
{
    private TListener? _actions;

    public int EventCount { get; private set; }

    /// <summary>Calls them all.</summary>
    internal TListener? Actions => _actions;

    public void AddAction(TListener listener)
    {
        _actions = (TListener)Delegate.Combine(_actions, listener);
        EventCount++;
    }

    /// <summary>Removes the listener that was added last among those of the same object and method.</summary>
    public void RmvAction(TListener listener)
    {
        var rest = (TListener?)Delegate.Remove(_actions, listener);
        if (ReferenceEquals(rest, _actions))
            return;
        _actions = rest;
        EventCount--;
    }

    public virtual void Free() => MemoryPool.Release(this);

    public virtual void Clear() => (_actions, EventCount) = (null, 0);
}
