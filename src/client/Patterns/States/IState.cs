namespace Patterns.StateMachine;

/// <summary>A state of a <see cref="BaseStateMachine"/>.</summary>
public interface IState
{
    bool IsInitialized { get; }

    void OnInitialize();
    void OnEnterState();
    void OnExitState();

    /// <summary>Each frame while it is on top.</summary>
    void OnUpdate();

    /// <summary>Its machine ends.</summary>
    void OnClear();

    void OnNextState(IState next);
}
