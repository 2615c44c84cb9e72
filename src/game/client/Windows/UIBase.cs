namespace QinglanValley;

/// <summary>What windows and their widgets have in common with the game's events.</summary>
public abstract class UIBase : Component
{
    /// <summary>How each event that this listens to is left again.</summary>
    private readonly Dictionary<int, Action> m_eventTable = [];

    public bool IsCreated { get; private protected set; }

    /// <summary>Closed for good, though its last picture may still be fading; or not made yet.</summary>
    public bool IsDestroyed => !IsCreated;

    protected static GameEventManager EventManager => GameEventManager.Instance;

    /// <summary>Listens to an event until this closes. One handler for each event.</summary>
    protected void AddUIEvent(int eventId, Action handler) =>
        Listen(eventId, () => EventManager.AddEventListener(eventId, handler), () => EventManager.RemoveEventListener(eventId, handler));

    /// <inheritdoc cref="AddUIEvent(int, Action)"/>
    protected void AddUIEvent<T1>(int eventId, Action<T1> handler) =>
        Listen(eventId, () => EventManager.AddEventListener(eventId, handler), () => EventManager.RemoveEventListener(eventId, handler));

    /// <inheritdoc cref="AddUIEvent(int, Action)"/>
    protected void AddUIEvent<T1, T2>(int eventId, Action<T1, T2> handler) =>
        Listen(eventId, () => EventManager.AddEventListener(eventId, handler), () => EventManager.RemoveEventListener(eventId, handler));

    /// <inheritdoc cref="AddUIEvent(int, Action)"/>
    protected void AddUIEvent<T1, T2, T3>(int eventId, Action<T1, T2, T3> handler) =>
        Listen(eventId, () => EventManager.AddEventListener(eventId, handler), () => EventManager.RemoveEventListener(eventId, handler));

    /// <inheritdoc cref="AddUIEvent(int, Action)"/>
    protected void AddUIEvent<T1, T2, T3, T4>(int eventId, Action<T1, T2, T3, T4> handler) =>
        Listen(eventId, () => EventManager.AddEventListener(eventId, handler), () => EventManager.RemoveEventListener(eventId, handler));

    /// <summary>Listens to nothing any more.</summary>
    protected void ClearAllRegisterEvent()
    {
        foreach (var leave in m_eventTable.Values)
            leave();
        m_eventTable.Clear();
    }

    private void Listen(int eventId, Action join, Action leave)
    {
        m_eventTable.Add(eventId, leave);
        try
        {
            join();
        }
        catch
        {
            // Others listen for other arguments. There is nothing to leave.
            m_eventTable.Remove(eventId);
            throw;
        }
    }
}

/// <summary>Answers events with windows, without being one.</summary>
public abstract class UIControllerBase
{
    public abstract void RegisterUIEvent();
}
