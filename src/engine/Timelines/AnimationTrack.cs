namespace Engine;

/// <summary>Moves its object, over whatever its animator does besides. Where two clips overlap, one fades into the other.</summary>
public sealed class AnimationTrack : TimelineTrack<AnimationTrackClip>
{
    internal void Show(Animator animator, double time, float weight)
    {
        // From the last one back: each leaves to those before it what it doesn't take yet.
        for (var i = Clips.Count - 1; i >= 0 && weight > 0; i--)
        {
            var clip = Clips[i];
            if (time < clip.Start || time > clip.End || time == clip.End && i < Clips.Count - 1)
                continue;
            var before = i > 0 ? Clips[i - 1].End : clip.Start;
            var share = time < before ? weight * (float)((time - clip.Start) / (before - clip.Start)) : weight;
            var own = animator.Own(clip.Clip);
            animator.Overlay(own, clip.TimeAt(time, own), share);
            weight -= share;
        }
    }

    /// <summary>Tells the moments of its clips between two times of the timeline, the first included.</summary>
    internal void Tell(Animator animator, double from, double to)
    {
        foreach (var clip in Clips)
        {
            if (clip.Speed <= 0 || from >= clip.End || to <= clip.Start)
                continue;
            var own = animator.Own(clip.Clip);
            foreach (var moment in own.Events)
            {
                var at = clip.Start + (moment.Time - clip.ClipIn) / clip.Speed;
                if (own.Loops && own.Length > 0 && at < from)
                    at += Math.Ceiling((from - at) * clip.Speed / own.Length) * own.Length / clip.Speed;
                if (at >= Math.Max(from, clip.Start) && at < Math.Min(to, clip.End))
                    animator.Tell(moment);
            }
        }
    }
}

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
