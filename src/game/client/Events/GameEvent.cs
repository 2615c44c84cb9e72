namespace K7Engine.Runtime.Event;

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
