/*
 * Supplies the looping clip step with the object that m_HybridMixer resolves to at each access.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationLoop : ClipLoopStep
{
    public SceneBindingOption m_HybridMixer = new();

    private protected override SceneObject? MixerObject => m_HybridMixer.TheFinalObj();
}
