namespace Engine;

public sealed class AnimationTrackClip : TimelineClip
{
    public AnimationClip Clip { get; set; } = null!;

    /// <summary>Left out, it is what the clip needs.</summary>
    public override double Duration
    {
        get => field > 0 || Clip is null ? field : Clip.Length / Speed;
        set;
    }

    public float Speed { get; set; } = 1;

    /// <summary>Seconds of the clip that are left out at its beginning.</summary>
    public float ClipIn { get; set; }

    internal float TimeAt(double time)
    {
        var at = ClipIn + (float)(time - Start) * Speed;
        return Clip.Loops && Clip.Length > 0 ? at % Clip.Length : MathF.Min(at, Clip.Length);
    }
}
