namespace K7Engine.Runtime;

public sealed class EventInfo : EventListeners<Action>;
public sealed class EventInfo<T1> : EventListeners<Action<T1>>;
public sealed class EventInfo<T1, T2> : EventListeners<Action<T1, T2>>;
public sealed class EventInfo<T1, T2, T3> : EventListeners<Action<T1, T2, T3>>;
public sealed class EventInfo<T1, T2, T3, T4> : EventListeners<Action<T1, T2, T3, T4>>;
public sealed class EventInfo<T1, T2, T3, T4, T5> : EventListeners<Action<T1, T2, T3, T4, T5>>;
