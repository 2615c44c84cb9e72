/*
 * Supplies the looping clip step with the owner of the mixer from its port, or null without one.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationDefault : ClipLoopStep
{
    [InPort] public HybridMixer? m_HybridMixer;

    private protected override SceneObject? MixerObject => GetInputValue(nameof(m_HybridMixer), m_HybridMixer)?.Owner;
}
