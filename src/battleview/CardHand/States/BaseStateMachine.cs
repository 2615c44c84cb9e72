namespace Patterns.StateMachine;

/// <summary>Is in the state that was pushed last. Each state is registered once, by its class.</summary>
public class BaseStateMachine
{
    private readonly Stack<IState> stack = [];
    private readonly Dictionary<Type, IState> register = [];

    public bool IsInitialized { get; private set; }

    /// <summary>Null before the first push.</summary>
    public IState? Current => stack.TryPeek(out var top) ? top : null;

    public void RegisterState(IState state)
    {
        ArgumentNullException.ThrowIfNull(state);
        register.Add(state.GetType(), state);
    }

    public void Initialize()
    {
        foreach (var state in register.Values)
            state.OnInitialize();
        IsInitialized = true;
    }

    public bool IsCurrent<T>() where T : IState => Current is T;

    public void PushState<T>(bool isSilent = false) where T : IState => PushState(register[typeof(T)], isSilent);

    /// <summary>Silently means that the state before doesn't hear of it.</summary>
    public void PushState(IState state, bool isSilent = false)
    {
        if (!register.ContainsKey(state.GetType()))
            throw new ArgumentException($"State {state} not registered yet.", nameof(state));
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
        state.OnExitState();
        if (!isSilent)
            Current?.OnEnterState();
    }

    public void Tick() => Current?.OnUpdate();

    public void Clear()
    {
        foreach (var state in register.Values)
            state.OnClear();
        stack.Clear();
        register.Clear();
    }
}
