namespace ZiruZudidu;

/// <summary>One of the cast plays a clip.</summary>
public abstract class RoleClipWork
{
    private protected readonly PlayedClip played = new();

    public StoryConfigOption m_HybridMixer = new();
    public AnimationClip? m_Clip;

    /// <summary>Seconds of a whole fade, up to 2.</summary>
    public float m_FadeTime = 0.25f;

    private protected abstract bool ShouldLoop { get; }

    /// <summary>For authors to choose from.</summary>
    public List<(string Name, AnimationClip? Clip)> GetAnimators() => AnimationConfig.ListOf(m_HybridMixer);

    /// <summary>For authors: another kind of work would suit this clip better.</summary>
    public bool IsShowInfo() => m_Clip is not null && m_Clip.Loops != ShouldLoop;

    /// <summary>For authors: the clip has no use for the other settings.</summary>
    public bool IsHideOption() => m_Clip is null || IsShowInfo();

    public void BackToDefaultAnimation() => played.BackToDefaultAnimation();

    public Task OnGraphTriggerFinished()
    {
        BackToDefaultAnimation();
        return Task.CompletedTask;
    }

    /// <summary>He is seen from now on.</summary>
    private protected virtual HybridMixer GetMixer()
    {
        var mixer = Staging.MixerOf(ZiruZudiduManager.Instance.GetRoleObject(m_HybridMixer.m_BindingKey));
        mixer.Owner.Active = true;
        return mixer;
    }
}
