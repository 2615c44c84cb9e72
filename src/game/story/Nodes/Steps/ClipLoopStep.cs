namespace Scripts.GameMap.EventsGraph;

/// <summary>Somebody plays a clip on and on, until the graph ends.</summary>
public abstract class ClipLoopStep : ClipStep
{
    /// <summary>From now on it is what he does by himself.</summary>
    public bool m_IsOverride;

    private protected sealed override bool ShouldLoop => true;
    private protected abstract SceneObject? MixerObject { get; }

    protected internal override Task DoExecute()
    {
        played.PlayOn(Staging.MixerOf(MixerObject), m_Clip, m_FadeTime, m_IsOverride);
        return Task.CompletedTask;
    }
}
