/*
 * Supplies the looping clip step with the object of m_Mixer, resolved anew at each access.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class LoopAnimItem : ClipLoopStep
{
    public SceneBindingOption m_Mixer = new();

    private protected override SceneObject? MixerObject => m_Mixer.TheFinalObj();

    public override bool NullCheck() => m_Mixer.NullCheck();
}
