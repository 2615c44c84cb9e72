namespace K7Engine.Runtime;

/// <summary>What states see of their machine: the other states, and data that they leave for each other.</summary>
public interface IFsm<T> where T : class
{
    string Name { get; }
    string FullName { get; }
    T? Owner { get; }
    int FsmStateCount { get; }
    bool IsRunning { get; }
    bool IsDestroyed { get; }
    FsmState<T>? CurrentState { get; }
    float CurrentStateTime { get; }

    void Start<TState>() where TState : FsmState<T>;
    void Start(Type stateType);

    bool HasState<TState>() where TState : FsmState<T>;
    bool HasState(Type stateType);
    TState? GetState<TState>() where TState : FsmState<T>;
    FsmState<T>? GetState(Type stateType);
    FsmState<T>[] GetAllStates();
    void GetAllStates(List<FsmState<T>> results);

    bool HasData(string name);
    TData? GetData<TData>(string name);
    object? GetData(string name);
    void SetData<TData>(string name, TData data);
    void SetData(string name, object? data);

    /// <summary>False if there was none.</summary>
    bool RemoveData(string name);

    /// <summary>Leaves the current state and enters another one, or the same again.</summary>
    void ChangeState<TState>() where TState : FsmState<T>;

    /// <inheritdoc cref="ChangeState{TState}"/>
    void ChangeState(Type stateType);
}

/// <summary>One state of a machine.</summary>
public abstract class FsmState<T> where T : class
{
    /// <summary>Once, when the machine is made.</summary>
    protected internal virtual void OnInit(IFsm<T> fsm) { }

    protected internal virtual void OnEnter(IFsm<T> fsm) { }

    /// <summary>Each frame while it is the current one.</summary>
    protected internal virtual void OnUpdate(IFsm<T> fsm, float elapseSeconds, float realElapseSeconds) { }

    /// <param name="fsm">Its machine.</param>
    /// <param name="isShutdown">No other state follows.</param>
    protected internal virtual void OnLeave(IFsm<T> fsm, bool isShutdown) { }

    /// <summary>Once, when the machine is shut down.</summary>
    protected internal virtual void OnDestroy(IFsm<T> fsm) { }

    protected void ChangeState<TState>(IFsm<T> fsm) where TState : FsmState<T> => Expect(fsm).ChangeState<TState>();
    protected void ChangeState(IFsm<T> fsm, Type stateType) => Expect(fsm).ChangeState(stateType);

    private static IFsm<T> Expect(IFsm<T> fsm) => fsm ?? throw new ArgumentException("FSM is invalid.");
}

/// <summary>A state machine, whatever its owner is.</summary>
public abstract class FsmBase
{
    public string Name { get; private protected set; } = "";
    public string FullName => $"{new TypeNamePair(OwnerType, Name)}";

    public abstract Type OwnerType { get; }
    public abstract int FsmStateCount { get; }
    public abstract bool IsRunning { get; }

    /// <summary>Whether the machine was shut down: nobody owns it.</summary>
    public abstract bool IsDestroyed { get; }

    public abstract string? CurrentStateName { get; }
    public abstract float CurrentStateTime { get; }

    public abstract void Update(float elapseSeconds, float realElapseSeconds);

    /// <summary>Leaves the current state, destroys all states and gives the machine back to the pool.</summary>
    public abstract void Shutdown();
}

/// <summary>A machine that is in one of its states at a time. There is one state of each class.</summary>
public sealed class Fsm<T> : FsmBase, IFsm<T>, IMemory where T : class
{
    private readonly Dictionary<Type, FsmState<T>> m_States = [];
    private readonly Dictionary<string, object?> m_Datas = new(StringComparer.Ordinal);
    private float m_CurrentStateTime;

    public T? Owner { get; private set; }
    public FsmState<T>? CurrentState { get; private set; }

    public override Type OwnerType => typeof(T);
    public override int FsmStateCount => m_States.Count;
    public override bool IsRunning => CurrentState is not null;
    public override bool IsDestroyed => Owner is null;
    public override string? CurrentStateName => CurrentState?.GetType().FullName;
    public override float CurrentStateTime => m_CurrentStateTime;

    public static Fsm<T> Create(string? name, T owner, IReadOnlyCollection<FsmState<T>> states)
    {
        if (owner is null)
            throw new ArgumentException("FSM owner is invalid.");
        if (states is not { Count: > 0 } || states.Contains(null!))
            throw new ArgumentException("FSM states is invalid.");
        var fullName = new TypeNamePair(typeof(T), name ?? "");
        if (states.GroupBy(state => state.GetType()).FirstOrDefault(group => group.Count() > 1) is { } twice)
            throw new ArgumentException($"FSM '{fullName}' state '{twice.Key.FullName}' is already exist.");

        var fsm = MemoryPool.Acquire<Fsm<T>>();
        (fsm.Name, fsm.Owner) = (name ?? "", owner);
        foreach (var state in states)
        {
            fsm.m_States.Add(state.GetType(), state);
            state.OnInit(fsm);
        }
        return fsm;
    }

    public void Start<TState>() where TState : FsmState<T> => Start(typeof(TState));

    public void Start(Type stateType)
    {
        if (IsRunning)
            throw new InvalidOperationException("FSM is running, can not start again.");
        Enter(GetState(stateType) ?? throw new InvalidOperationException($"FSM '{FullName}' can not start state '{stateType.FullName}' which is not exist."));
    }

    public void ChangeState<TState>() where TState : FsmState<T> => ChangeState(typeof(TState));

    public void ChangeState(Type stateType)
    {
        if (CurrentState is not { } current)
            throw new InvalidOperationException("Current state is invalid.");
        var next = GetState(stateType) ?? throw new InvalidOperationException($"FSM '{FullName}' can not change state to '{stateType.FullName}' which is not exist.");
        current.OnLeave(this, false);
        Enter(next);
    }

    public bool HasState<TState>() where TState : FsmState<T> => HasState(typeof(TState));
    public bool HasState(Type stateType) => GetState(stateType) is not null;
    public TState? GetState<TState>() where TState : FsmState<T> => (TState?)GetState(typeof(TState));

    public FsmState<T>? GetState(Type stateType)
    {
        if (stateType is null)
            throw new ArgumentException("State type is invalid.");
        if (!typeof(FsmState<T>).IsAssignableFrom(stateType))
            throw new ArgumentException($"State type '{stateType.FullName}' is invalid.");
        return m_States.GetValueOrDefault(stateType);
    }

    public FsmState<T>[] GetAllStates() => [.. m_States.Values];

    public void GetAllStates(List<FsmState<T>> results)
    {
        if (results is null)
            throw new ArgumentException("Results is invalid.");
        results.Clear();
        results.AddRange(m_States.Values);
    }

    public bool HasData(string name) => m_Datas.ContainsKey(Expect(name));
    public TData? GetData<TData>(string name) => GetData(name) is { } data ? (TData)data : default;
    public object? GetData(string name) => m_Datas.GetValueOrDefault(Expect(name));
    public void SetData<TData>(string name, TData data) => SetData(name, (object?)data);
    public void SetData(string name, object? data) => m_Datas[Expect(name)] = data;
    public bool RemoveData(string name) => m_Datas.Remove(Expect(name));

    public override void Update(float elapseSeconds, float realElapseSeconds)
    {
        if (CurrentState is not { } current)
            return;
        m_CurrentStateTime += elapseSeconds;
        current.OnUpdate(this, elapseSeconds, realElapseSeconds);
    }

    public override void Shutdown() => MemoryPool.Release(this);

    public void Clear()
    {
        CurrentState?.OnLeave(this, true);
        foreach (var state in m_States.Values)
            state.OnDestroy(this);
        m_States.Clear();
        m_Datas.Clear();
        (Name, Owner, CurrentState, m_CurrentStateTime) = ("", null, null, 0);
    }

    private void Enter(FsmState<T> state)
    {
        (CurrentState, m_CurrentStateTime) = (state, 0);
        state.OnEnter(this);
    }

    private static string Expect(string name) => string.IsNullOrEmpty(name) ? throw new ArgumentException("Data name is invalid.") : name;
}
