namespace Engine;

/// <summary>Hears of one state of a controller. Every animator that uses the controller has a copy of its own.</summary>
public abstract class StateBehaviour
{
    protected internal virtual void OnEnter(Animator animator) { }
    protected internal virtual void OnUpdate(Animator animator) { }
    protected internal virtual void OnExit(Animator animator) { }

    internal StateBehaviour Copy() => (StateBehaviour)MemberwiseClone();
}
