namespace Scripts.GameMap;

/// <summary>
/// A clip that somebody plays because the story wants it. He returns to what he does by himself once: when the clip ends, or with the
/// story.
/// </summary>
internal sealed class PlayedClip
{
    private HybridMixer? mixer;
    private float fade;

    /// <summary>Ends with the clip, or when he plays something else; at once when nobody sees him.</summary>
    public async Task PlayOnce(HybridMixer on, AnimationClip? clip, float fadeTime)
    {
        var state = Play(on, clip, fadeTime);
        if (on.IsActive && await state.Finished && on.Alive()?.Playing == state)
            BackToDefaultAnimation();
    }

    /// <param name="isOverride">From now on it is what he does by himself.</param>
    public void PlayOn(HybridMixer on, AnimationClip? clip, float fadeTime, bool isOverride)
    {
        if (isOverride)
            on.DefaultClip = clip;
        Play(on, clip, fadeTime);
    }

    public void BackToDefaultAnimation()
    {
        mixer.Alive()?.PlayDefault(fade);
        mixer = null;
    }

    private ClipState Play(HybridMixer on, AnimationClip? clip, float fadeTime)
    {
        (mixer, fade) = (on, fadeTime);
        return on.Play(clip ?? throw new InvalidOperationException("There is no clip to play"), fadeTime);
    }
}
