namespace Patterns.StateMachine;

/// <summary>Something that a <see cref="BaseStateMachine"/> can be in.</summary>
public interface IState
{
    void OnInitialize() { }
    void OnEnterState() { }
    void OnExitState() { }
    void OnUpdate() { }
    void OnClear() { }
}
