namespace Engine;

/// <summary>
/// A motion with a name. Whoever shows it decides what it looks like: a figure knows "run" by its own drawings, other
/// objects follow the <see cref="Curves"/>.
/// </summary>
public sealed class AnimationClip : Asset
{
    /// <summary>Seconds.</summary>
    public float Length { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>How far one gets with it in a second, in units; 0 for a motion on the spot.</summary>
    public float Pace { get; set; }

    public List<ClipCurve> Curves { get; set; } = [];

    /// <summary>Moments that others wait for: the blow lands, a foot touches the ground.</summary>
    public List<ClipEvent> Events { get; set; } = [];
}
