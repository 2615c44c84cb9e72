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
