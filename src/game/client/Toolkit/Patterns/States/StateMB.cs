namespace Patterns.StateMachineMB;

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
