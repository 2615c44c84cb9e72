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
