namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationDefault : K7ClipLoopNode
{
    [InPort] public HybridMixer? m_HybridMixer;

    private protected override HybridMixer Mixer => Staging.MixerOf(GetInputValue(nameof(m_HybridMixer), m_HybridMixer)?.Owner);
}
