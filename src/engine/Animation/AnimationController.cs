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
