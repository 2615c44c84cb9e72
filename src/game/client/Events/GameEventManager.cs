namespace K7Engine.Runtime.Event;

/// <summary>
/// The game's events: who raises one doesn't know who listens. <see cref="Send(EventKey)"/> calls the listeners at once, on the
/// same thread and in the order in which they were added; what one throws reaches the raiser. For the main thread alone.
/// </summary>
public sealed class GameEventManager : KXSingleton<GameEventManager>
{
    private GameEvent _gameEvent = null!;

    public GameEventManager() => Init();

    public void Init() => _gameEvent = MemoryPool.Acquire<GameEvent>();

    /// <summary>Nobody listens to anything any more.</summary>
    public void Clear() => _gameEvent.Clear();

    public void Release() => MemoryPool.Release(_gameEvent);

    public void AddEventListener(EventKey key, Action listener) => _gameEvent.Add<EventInfo, Action>(key, listener);
    public void RemoveEventListener(EventKey key, Action? listener) => _gameEvent.Remove<EventInfo, Action>(key, listener);
    public void Send(EventKey key) => _gameEvent.Listeners<EventInfo, Action>(key)?.Invoke();

    public void AddEventListener<T1>(EventKey key, Action<T1> listener) => _gameEvent.Add<EventInfo<T1>, Action<T1>>(key, listener);
    public void RemoveEventListener<T1>(EventKey key, Action<T1>? listener) => _gameEvent.Remove<EventInfo<T1>, Action<T1>>(key, listener);
    public void Send<T1>(EventKey key, T1 arg1) => _gameEvent.Listeners<EventInfo<T1>, Action<T1>>(key, typeof(T1))?.Invoke(arg1);

    public void AddEventListener<T1, T2>(EventKey key, Action<T1, T2> listener) => _gameEvent.Add<EventInfo<T1, T2>, Action<T1, T2>>(key, listener);
    public void RemoveEventListener<T1, T2>(EventKey key, Action<T1, T2>? listener) => _gameEvent.Remove<EventInfo<T1, T2>, Action<T1, T2>>(key, listener);
    public void Send<T1, T2>(EventKey key, T1 arg1, T2 arg2) => _gameEvent.Listeners<EventInfo<T1, T2>, Action<T1, T2>>(key, typeof(T1))?.Invoke(arg1, arg2);

    public void AddEventListener<T1, T2, T3>(EventKey key, Action<T1, T2, T3> listener) => _gameEvent.Add<EventInfo<T1, T2, T3>, Action<T1, T2, T3>>(key, listener);
    public void RemoveEventListener<T1, T2, T3>(EventKey key, Action<T1, T2, T3>? listener) => _gameEvent.Remove<EventInfo<T1, T2, T3>, Action<T1, T2, T3>>(key, listener);
    public void Send<T1, T2, T3>(EventKey key, T1 arg1, T2 arg2, T3 arg3) => _gameEvent.Listeners<EventInfo<T1, T2, T3>, Action<T1, T2, T3>>(key)?.Invoke(arg1, arg2, arg3);

    public void AddEventListener<T1, T2, T3, T4>(EventKey key, Action<T1, T2, T3, T4> listener) => _gameEvent.Add<EventInfo<T1, T2, T3, T4>, Action<T1, T2, T3, T4>>(key, listener);
    public void RemoveEventListener<T1, T2, T3, T4>(EventKey key, Action<T1, T2, T3, T4>? listener) => _gameEvent.Remove<EventInfo<T1, T2, T3, T4>, Action<T1, T2, T3, T4>>(key, listener);
    public void Send<T1, T2, T3, T4>(EventKey key, T1 arg1, T2 arg2, T3 arg3, T4 arg4) => _gameEvent.Listeners<EventInfo<T1, T2, T3, T4>, Action<T1, T2, T3, T4>>(key)?.Invoke(arg1, arg2, arg3, arg4);

    public void AddEventListener<T1, T2, T3, T4, T5>(EventKey key, Action<T1, T2, T3, T4, T5> listener) => _gameEvent.Add<EventInfo<T1, T2, T3, T4, T5>, Action<T1, T2, T3, T4, T5>>(key, listener);
    public void RemoveEventListener<T1, T2, T3, T4, T5>(EventKey key, Action<T1, T2, T3, T4, T5>? listener) => _gameEvent.Remove<EventInfo<T1, T2, T3, T4, T5>, Action<T1, T2, T3, T4, T5>>(key, listener);
    public void Send<T1, T2, T3, T4, T5>(EventKey key, T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5) => _gameEvent.Listeners<EventInfo<T1, T2, T3, T4, T5>, Action<T1, T2, T3, T4, T5>>(key)?.Invoke(arg1, arg2, arg3, arg4, arg5);
}

/// <summary>What an event is raised under: an id of <see cref="StringId"/>, or a name. Both don't meet, even if the id is that of the name.</summary>
public readonly record struct EventKey
{
    private readonly int id;
    private readonly string? name;

    private EventKey(int id, string? name) => (this.id, this.name) = (id, name);

    public static implicit operator EventKey(int id) => new(id, null);
    public static implicit operator EventKey(string name) => new(0, name);

    internal bool IsName => name is not null;

    public override int GetHashCode() => name?.GetHashCode() ?? id;

    public override string ToString() => name ?? StringId.HashToString(id);
}

/// <summary>The events that somebody listens to. All listeners of one event take the same arguments.</summary>
public sealed class GameEvent : IMemory
{
    private readonly Dictionary<EventKey, IEventInfo> events = [];

    public void Add<TInfo, TListener>(EventKey key, TListener listener) where TInfo : EventListeners<TListener>, new() where TListener : Delegate
    {
        if (!events.TryGetValue(key, out var found))
            events[key] = found = MemoryPool.Acquire<TInfo>();
        Expect<TInfo>(found, "The Same GameEventId AddEventListener Need Same Args").AddAction(listener);
    }

    public void Remove<TInfo, TListener>(EventKey key, TListener? listener) where TInfo : EventListeners<TListener> where TListener : Delegate
    {
        if (listener is null || !events.TryGetValue(key, out var found))
            return;
        var info = Expect<TInfo>(found, "The Same GameEventId RemoveEventListener Need Same Args");
        info.RmvAction(listener);
        if (info.EventCount > 0)
            return;
        events.Remove(key);
        info.Free();
    }

    /// <summary>Calls all listeners at once. Null when nobody listens, or listens for other arguments, which is logged.</summary>
    /// <param name="named">The type that the log names; none for other numbers of arguments than one or two.</param>
    public TListener? Listeners<TInfo, TListener>(EventKey key, Type? named = null) where TInfo : EventListeners<TListener> where TListener : Delegate
    {
        if (!events.TryGetValue(key, out var found))
            return null;
        if (found is TInfo info)
            return info.Actions;
        if (named is null || key.IsName)
            KXUtils.LogError("The GameEventId {0} 发送的参数类型不匹配", key);
        else
            KXUtils.LogError("The GameEventId {0} 发送的参数类型不匹配，需要的参数类型为 {1}", key, named.FullName);
        return null;
    }

    public void Clear()
    {
        foreach (var info in events.Values)
            info.Free();
        events.Clear();
    }

    public void Destroy() => Clear();

    private static TInfo Expect<TInfo>(IEventInfo found, string otherwise) where TInfo : class =>
        found as TInfo ?? throw new ArgumentException(otherwise);
}
