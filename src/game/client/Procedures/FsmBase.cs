namespace K7Engine.Runtime;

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
