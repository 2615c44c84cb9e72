namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodePlayTimelineV2 : K7TimelineNode
{
    public SceneBindingOption m_Timeline = new();

    private protected override Director? Director => m_Timeline.TheFinalObj()?.Get<Director>();
}
