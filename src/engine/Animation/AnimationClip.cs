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

/// <summary>One number of one object over the time of a clip.</summary>
public sealed class ClipCurve
{
    /// <summary>The object below the one that plays, "Panel/Title"; empty for that one itself.</summary>
    public string Path { get; set; } = "";

    /// <summary>"CanvasGroup.Alpha", "Transform.LocalPosition.y", "Image.Color.a", "SceneObject.Active".</summary>
    public string Member { get; set; } = "";

    /// <summary>By time.</summary>
    public List<ClipKey> Keys { get; set; } = [];

    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        var next = 0;
        while (next < Keys.Count && Keys[next].Time <= time)
            next++;
        if (next == 0)
            return Keys[0].Value;
        var from = Keys[next - 1];
        if (next == Keys.Count)
            return from.Value;
        var to = Keys[next];
        return from.Value + (to.Value - from.Value) * to.Ease.At((time - from.Time) / (to.Time - from.Time));
    }
}

/// <summary>A value at a time, and how the curve comes to it from the key before.</summary>
public record struct ClipKey(float Time, float Value, Ease Ease = Ease.Out);

/// <summary>A moment of a clip that others wait for.</summary>
public record struct ClipEvent(float Time, string Name);

/// <summary>A clip at one of its moments, and how much it counts in a pose.</summary>
public readonly record struct ClipShare(AnimationClip Clip, float Time, float Weight);
