namespace Engine;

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
