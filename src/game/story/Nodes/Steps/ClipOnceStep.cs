namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody plays a clip once.</summary>
public abstract class ClipOnceStep : ClipStep
{
    /// <summary>The one who plays it was made while the graph ran: he is a child of something, called like his template.</summary>
    public bool m_IsDynamicMixer;
    public SceneObject? m_DynamicMixerTemplate;

    /// <summary>What comes next begins when the clip has ended.</summary>
    public bool m_WaitUntilFinished;

    private protected sealed override bool ShouldLoop => false;
    private protected abstract SceneObject? MixerObject { get; }
    private protected abstract SceneObject? DynamicParent { get; }

    public HybridMixer GetMixer() => m_IsDynamicMixer ? Staging.MixerOf(DynamicParent, m_DynamicMixerTemplate) : Staging.MixerOf(MixerObject);

    protected internal override async Task DoExecute()
    {
        var playing = played.PlayOnce(GetMixer(), m_Clip, m_FadeTime);
        if (m_WaitUntilFinished)
            await playing;
        else
            playing.Forget();
    }
}
