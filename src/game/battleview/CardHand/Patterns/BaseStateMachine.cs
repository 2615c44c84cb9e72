namespace Patterns.StateMachine;

/// <summary>Is in the state that was pushed last. Each state is registered once, by its class. <see cref="Logger"/> tells what it does.</summary>
public class BaseStateMachine(IStateMachineHandler handler)
{
    private readonly Stack<IState> stack = [];
    private readonly Dictionary<Type, IState> register = [];

    public IStateMachineHandler Handler { get; } = handler;
    public bool IsInitialized { get; private set; }

    /// <summary>Null before the first push.</summary>
    public IState? Current => PeekState();

    public void RegisterState(IState state)
    {
        if (state is null)
            throw new ArgumentNullException(nameof(state), "Null is not a valid state");
        register.Add(state.GetType(), state);
        Log(", Registered: ", "black", state);
    }

    public void Initialize()
    {
        OnBeforeInitialize();
        foreach (var state in register.Values)
            state.OnInitialize();
        IsInitialized = true;
        OnInitialize();
        Log(", Initialized! ", "yellow", null);
    }

    public IState? PeekState() => stack.TryPeek(out var top) ? top : null;

    public bool IsCurrent<T>() where T : IState => Current is T;
    public bool IsCurrent(IState state) => Current?.GetType() == (state ?? throw new ArgumentNullException(nameof(state))).GetType();

    public void PushState<T>(bool isSilent = false) where T : IState => PushState(register[typeof(T)], isSilent);

    /// <summary>Silently means that the state before doesn't hear of it.</summary>
    public void PushState(IState state, bool isSilent = false)
    {
        if (!register.ContainsKey(state.GetType()))
            throw new ArgumentException($"State {state} not registered yet.", nameof(state));
        Log(", Push state: ", "green", state);
        if (!isSilent)
            Current?.OnExitState();
        stack.Push(state);
        state.OnEnterState();
    }

    /// <summary>Returns to the state before. Silently means that this one doesn't hear of it.</summary>
    public void PopState(bool isSilent = false)
    {
        if (!stack.TryPop(out var state))
            return;
        Log(", Pop state: ", "purple", state);
        state.OnExitState();
        if (!isSilent)
            Current?.OnEnterState();
    }

    public void Tick() => Current?.OnUpdate();

    public virtual void Clear()
    {
        foreach (var state in register.Values)
            state.OnClear();
        stack.Clear();
        register.Clear();
    }

    /// <summary>The states aren't ready yet.</summary>
    protected virtual void OnBeforeInitialize() { }

    protected virtual void OnInitialize() { }

    private void Log(string what, string colour, IState? state)
    {
        if (Logger.AreLogsEnabled)
            Logger.Log<BaseStateMachine>(Handler.Name + what, colour, state?.GetType());
    }
}

/// <summary>Something that a <see cref="BaseStateMachine"/> can be in.</summary>
public interface IState
{
    void OnInitialize() { }
    void OnEnterState() { }
    void OnExitState() { }
    void OnUpdate() { }
    void OnClear() { }
}

/// <summary>Whose states a <see cref="BaseStateMachine"/> keeps.</summary>
public interface IStateMachineHandler
{
    string Name { get; }
}
