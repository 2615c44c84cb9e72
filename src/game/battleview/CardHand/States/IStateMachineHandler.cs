namespace Patterns.StateMachine;

/// <summary>Whose states a <see cref="BaseStateMachine"/> keeps.</summary>
public interface IStateMachineHandler
{
    string Name { get; }
}
