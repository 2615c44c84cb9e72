namespace Engine;

public sealed class AnimationTrackClip : TimelineClip
{
    public AnimationClip Clip { get; set; } = null!;

    /// <summary>Left out, it is what the clip needs. Figures have lengths of their own: write it for their clips.</summary>
    public override double Duration
    {
        get => field > 0 || Clip is null ? field : Clip.Length / Speed;
        set;
    }

    public float Speed { get; set; } = 1;

    /// <summary>Seconds of the clip that are left out at its beginning.</summary>
    public float ClipIn { get; set; }

    /// <summary>The moment of a clip, this one as somebody has it, at a time of the timeline.</summary>
    internal float TimeAt(double time, AnimationClip own)
    {
        var at = ClipIn + (float)(time - Start) * Speed;
        return own.Loops && own.Length > 0 ? at % own.Length : MathF.Min(at, own.Length);
    }
}
