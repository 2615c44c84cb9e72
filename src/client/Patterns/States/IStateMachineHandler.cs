namespace Patterns.StateMachine;

/// <summary>Who owns a state machine.</summary>
public interface IStateMachineHandler
{
    string Name { get; }
}
