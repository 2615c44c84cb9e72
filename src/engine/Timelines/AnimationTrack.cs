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
            animator.Overlay(clip.Clip, clip.TimeAt(time), share);
            weight -= share;
        }
    }
}
