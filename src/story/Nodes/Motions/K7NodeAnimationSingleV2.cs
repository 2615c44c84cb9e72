/*
 * Supplies the step that plays a clip once with its mixer and dynamic parent, each resolved from a
 * binding option when asked for.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationSingleV2 : ClipOnceStep
{
    public SceneBindingOption m_DynamicMixerParent = new();
    public SceneBindingOption m_HybridMixer = new();

    private protected override SceneObject? MixerObject => m_HybridMixer.TheFinalObj();
    private protected override SceneObject? DynamicParent => m_DynamicMixerParent.TheFinalObj();
}
