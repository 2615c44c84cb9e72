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
