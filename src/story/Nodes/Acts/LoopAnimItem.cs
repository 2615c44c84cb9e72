namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class LoopAnimItem : ClipLoopItem
{
    public SceneBindingOption m_Mixer = new();

    private protected override SceneObject? MixerObject => m_Mixer.TheFinalObj();

    public override bool ContainsKey(string key) => false;
    public override bool NullCheck() => m_Mixer.NullCheck();
}
