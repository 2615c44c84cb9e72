namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationLoop : K7ClipLoopNode
{
    public SceneBindingOption m_HybridMixer = new();

    private protected override HybridMixer Mixer => Staging.MixerOf(m_HybridMixer.TheFinalObj());
}
