/*
 * Supplies the step that plays a clip once with two possible sources: the mixer's own object, or
 * the parent of a dynamic one.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class SingleAnimItem : ClipOnceStep
{
    public SceneBindingOption m_DynamicMixerParent = new();
    public SceneBindingOption m_HybridMixer = new();

    private protected override SceneObject? MixerObject => m_HybridMixer.TheFinalObj();
    private protected override SceneObject? DynamicParent => m_DynamicMixerParent.TheFinalObj();

    public override bool ContainsKey(string key) => m_DynamicMixerParent.ContainsKey(key) || m_HybridMixer.ContainsKey(key);
    /// <summary>
    /// Either source will do, so one named option is enough.
    /// </summary>
    public override bool NullCheck() => m_DynamicMixerParent.NullCheck() || m_HybridMixer.NullCheck();
}
