/*
 * Keeps one registered state for each concrete type and a stack of those that are entered; only
 * the top one is updated. Register the states first, then call Initialize, then push and pop, with
 * Tick in each frame. Clear empties both collections, so states must be registered again after it.
 */
namespace Patterns.StateMachine;

/// <summary>States on top of each other: when one is taken off, the one below goes on.</summary>
public abstract class BaseStateMachine(IStateMachineHandler? handler = null)
{
    private readonly Stack<IState> stack = [];
    private readonly Dictionary<Type, IState> register = [];

    public bool IsInitialized { get; private set; }
    public IStateMachineHandler? Handler => handler;
    public IState? Current => PeekState();

    public IState? PeekState() => stack.TryPeek(out var top) ? top : null;

    /// <summary>
    /// Throws on a second state of the same type.
    /// </summary>
    public void RegisterState(IState state) => register.Add((state ?? throw new ArgumentNullException(nameof(state), "Null is not a valid state")).GetType(), state);

    public void Initialize()
    {
        // This hook can still register states that the loop below initializes; a state that
        // registers another from its own OnInitialize breaks the loop.
        OnBeforeInitialize();
        foreach (var state in register.Values)
            state.OnInitialize();
        IsInitialized = true;
        OnInitialize();
    }

    /// <summary>
    /// Compares exact types: a base class or an interface of the current state gives false.
    /// </summary>
    public bool IsCurrent<T>() where T : IState => Current?.GetType() == typeof(T);
    public bool IsCurrent(IState state) => Current?.GetType() == (state ?? throw new ArgumentNullException(nameof(state))).GetType();

    /// <param name="isSilent">The state below isn't told.</param>
    public void PushState<T>(bool isSilent = false) where T : IState => PushState(register[typeof(T)], isSilent);

    /// <inheritdoc cref="PushState{T}"/>
    public void PushState(IState state, bool isSilent = false)
    {
        if (!register.ContainsKey(state.GetType()))
            throw new ArgumentException($"State {state} not registered yet.");
        // With A on top, pushing B calls A.OnExitState, then B.OnEnterState; popping B calls
        // B.OnExitState, then A.OnEnterState. A silent call leaves out A's part only.
        if (!isSilent)
            Current?.OnExitState();
        stack.Push(state);
        state.OnEnterState();
    }

    /// <inheritdoc cref="PushState{T}"/>
    public void PopState(bool isSilent = false)
    {
        if (!stack.TryPop(out var top))
            return;
        // The state is already off the stack here, so Current is the one below.
        top.OnExitState();
        if (!isSilent)
            Current?.OnEnterState();
    }

    /// <summary>Each frame.</summary>
    public void Tick() => Current?.OnUpdate();

    public virtual void Clear()
    {
        // Tells all registered states, entered or not, and calls no OnExitState.
        foreach (var state in register.Values)
            state.OnClear();
        stack.Clear();
        register.Clear();
    }

    protected virtual void OnBeforeInitialize() { }
    protected virtual void OnInitialize() { }
}
