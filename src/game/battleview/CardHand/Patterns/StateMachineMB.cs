/*
 * Runs a stack of states in which only the top one gets frame updates. On waking, the machine
 * collects the states on its own object, registers them by runtime type and hands itself to each
 * before it wakes them. A push tells the covered state that it is left, and a pop tells it that it
 * is entered again, unless the call is silent. Pushing before the machine wakes throws, since
 * nothing is registered yet.
 */
namespace Patterns.StateMachineMB;

/// <summary>States on top of each other that are components of the same object.</summary>
public abstract class StateMachineMB<T> : Component where T : StateMachineMB<T>
{
    private readonly Stack<StateMB<T>> stack = [];
    private readonly Dictionary<Type, StateMB<T>> statesRegister = [];

    /// <summary>Tells on the console what the machine does.</summary>
    public bool EnableLogs = true;

    [NotAuthored]
    public bool IsInitialized { get; private set; }

    public StateMB<T>? PeekState() => stack.TryPeek(out var top) ? top : null;

    public bool IsCurrent<TState>() where TState : StateMB<T> => PeekState()?.GetType() == typeof(TState);
    /// <summary>
    /// Compares types, not instances, so another state of the same class counts as current. Null
    /// throws even when the stack is empty.
    /// </summary>
    public bool IsCurrent(StateMB<T> state) => PeekState()?.GetType() == (state ?? throw new ArgumentNullException(nameof(state))).GetType();

    /// <param name="isSilent">The state below isn't told.</param>
    public void PushState<TState>(bool isSilent = false) where TState : StateMB<T> => PushState(statesRegister[typeof(TState)], isSilent);

    /// <inheritdoc cref="PushState{TState}"/>
    public void PushState(StateMB<T> state, bool isSilent = false)
    {
        if (!statesRegister.ContainsKey(state.GetType()))
            throw new ArgumentException($"State {state} not registered yet.");
        Log("Operation: Push, state: " + state.GetType(), "purple");
        // Must come before the push, while the state about to be covered is still on top.
        if (!isSilent)
            PeekState()?.OnExitState();
        stack.Push(state);
        state.OnEnterState();
    }

    /// <inheritdoc cref="PushState{TState}"/>
    public void PopState(bool isSilent = false)
    {
        if (!stack.TryPop(out var top))
            return;
        Log("Operation: Pop, state: " + top.GetType(), "purple");
        // The state is already off the stack here, so PeekState gives the one below it.
        top.OnExitState();
        if (!isSilent)
            PeekState()?.OnEnterState();
    }

    protected virtual void OnBeforeInitialize() { }
    protected virtual void OnInitialize() { }

    protected override void OnWake()
    {
        OnBeforeInitialize();
        foreach (var state in Owner.Components.OfType<StateMB<T>>())
        {
            // Two states of the same type on one object make this throw.
            statesRegister.Add(state.GetType(), state);
            // The cast needs a subclass that names itself as T; with another machine's type it
            // throws at the first state.
            state.InjectStateMachine((T)this);
        }
        IsInitialized = true;
        // A state pushed from here is entered before its OnStateAwake has run.
        OnInitialize();
        Log("Initialized!", "green");
        // A second loop, so that each state can already reach its machine and push any other when
        // it awakes.
        foreach (var state in statesRegister.Values)
            state.OnStateAwake();
        Log("States Awaken", "blue");
    }

    protected override void OnStart()
    {
        foreach (var state in statesRegister.Values)
            state.OnStateStart();
        Log("States Started", "blue");
    }

    protected override void OnUpdate() => PeekState()?.OnStateUpdate();

    protected void Log(string text, string colour)
    {
        if (EnableLogs)
            EngineConsole.Info(Logger.Line(GetType(), text, colour));
    }
}

/// <summary>A state that is a component, beside its machine.</summary>
public abstract class StateMB<T> : Component where T : StateMachineMB<T>
{
    [NotAuthored]
    public T Fsm { get; private set; } = null!;

    internal void InjectStateMachine(T machine)
    {
        Fsm = machine;
        Log("BaseStateMachine Assigned", "black");
    }

    /// <summary>Once, when the machine wakes.</summary>
    protected internal virtual void OnStateAwake() { }

    /// <summary>Once, in the machine's first frame.</summary>
    protected internal virtual void OnStateStart() { }

    /// <summary>Each frame while it is on top.</summary>
    protected internal virtual void OnStateUpdate() { }

    protected internal virtual void OnEnterState() => Log("OnEnterState <---------", "green");
    protected internal virtual void OnExitState() => Log("OnExitState <---------", "red");

    protected void Log(string text, string colour) => EngineConsole.Info(Logger.Line(GetType(), text, colour));
}
