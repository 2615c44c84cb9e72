namespace Engine;

/// <summary>
/// Which clip a figure shows, decided by parameters that the game sets: it stands, and runs while "Forward" is above 0.
/// </summary>
public sealed class AnimationController : Asset
{
    public List<ControllerParameter> Parameters { get; set; } = [];

    /// <summary>The states; the controller begins with the first.</summary>
    public List<ControllerState> States { get; set; } = [];

    /// <summary>Ways out of every state, looked at before the state's own.</summary>
    public List<ControllerTransition> Transitions { get; set; } = [];
}

/// <summary>A state of an <see cref="AnimationController"/>: one clip until a transition leads elsewhere.</summary>
public sealed class ControllerState
{
    public string Name { get; set; } = "";
    public AnimationClip Clip { get; set; } = null!;
    public float Speed { get; set; } = 1;

    /// <summary>A float that the speed is multiplied with, so that feet keep pace with the ground.</summary>
    public string SpeedBy { get; set; } = "";

    public List<ControllerTransition> Transitions { get; set; } = [];

    public List<StateBehaviour> Behaviours { get; set; } = [];
}

/// <summary>A way from one state to another.</summary>
public sealed class ControllerTransition
{
    /// <summary>The name of the state that follows.</summary>
    public string To { get; set; } = "";

    /// <summary>All that has to hold: "Forward > 0.1, !IsStun, Jump". Empty always holds.</summary>
    public string When { get; set; } = "";

    /// <summary>Only after the clip came to its end.</summary>
    public bool AtEnd { get; set; }

    /// <summary>Seconds.</summary>
    public float Fade { get; set; } = 0.1f;
}

/// <summary>Something that the game sets, and its first value: for bools and triggers 1 is true.</summary>
public record struct ControllerParameter(string Name, ParameterKind Kind = ParameterKind.Float, float Value = 0);

public enum ParameterKind
{
    Float,
    Bool,
    /// <summary>True until a transition has used it.</summary>
    Trigger,
}

/// <summary>Hears of one state of a controller. Every animator that uses the controller has a copy of its own.</summary>
public abstract class StateBehaviour
{
    protected internal virtual void OnEnter(Animator animator) { }
    protected internal virtual void OnUpdate(Animator animator) { }
    protected internal virtual void OnExit(Animator animator) { }

    internal StateBehaviour Copy() => (StateBehaviour)MemberwiseClone();
}
