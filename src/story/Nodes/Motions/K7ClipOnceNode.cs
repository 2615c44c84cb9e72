namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody plays a clip once.</summary>
public abstract class K7ClipOnceNode : K7ClipNode
{
    /// <summary>The one who plays it was made while the graph ran: he is a child of something, called like his template.</summary>
    public bool m_IsDynamicMixer;
    public SceneObject? m_DynamicMixerTemplate;

    /// <summary>The graph goes on when the clip has ended.</summary>
    public bool m_WaitUntilFinished;

    private protected sealed override bool ShouldLoop => false;
    private protected abstract SceneObject? MixerObject { get; }
    private protected abstract SceneObject? DynamicParent { get; }

    protected internal override async Task DoExecute()
    {
        var mixer = m_IsDynamicMixer ? Staging.MixerOf(DynamicParent, m_DynamicMixerTemplate) : Staging.MixerOf(MixerObject);
        var playing = played.PlayOnce(mixer, m_Clip, m_FadeTime);
        if (m_WaitUntilFinished)
            await playing;
        else
            playing.Forget();
    }
}
