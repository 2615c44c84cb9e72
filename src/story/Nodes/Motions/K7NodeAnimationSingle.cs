/*
 * Supplies the step that plays a clip once with the owners of two port values, a mixer and a
 * parent; a missing value gives null.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeAnimationSingle : ClipOnceStep
{
    [InPort] public Transform? m_DynamicMixerParent;
    [InPort] public HybridMixer? m_HybridMixer;

    private protected override SceneObject? MixerObject => GetInputValue(nameof(m_HybridMixer), m_HybridMixer)?.Owner;
    private protected override SceneObject? DynamicParent => GetInputValue(nameof(m_DynamicMixerParent), m_DynamicMixerParent)?.Owner;
}
