namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody plays a clip, until it ends or the graph does.</summary>
public abstract class ClipStep : BaseItem
{
    private protected readonly PlayedClip played = new();

    public AnimationClip? m_Clip;

    /// <summary>Seconds of a whole fade, up to 2.</summary>
    public float m_FadeTime = 0.25f;

    private protected abstract bool ShouldLoop { get; }

    /// <summary>For authors: another kind of step would suit this clip better.</summary>
    public bool IsShowInfo() => m_Clip is not null && m_Clip.Loops != ShouldLoop;

    /// <summary>For authors: the clip has no use for the other settings.</summary>
    public bool IsHideOption() => m_Clip is null || IsShowInfo();

    public void BackToDefaultAnimation() => played.BackToDefaultAnimation();

    public override Task OnGraphTriggerFinished()
    {
        BackToDefaultAnimation();
        return Task.CompletedTask;
    }
}
