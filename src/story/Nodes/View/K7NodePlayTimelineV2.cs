/*
 * Supplies the timeline step with the Director of the bound object, or null without an object;
 * PlayTimelineItem inherits it all.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public class K7NodePlayTimelineV2 : TimelineStep
{
    public SceneBindingOption m_Timeline = new();

    private protected override Director? Director => m_Timeline.TheFinalObj()?.Get<Director>();

    public override bool ContainsKey(string key) => m_Timeline.ContainsKey(key);
    public override bool NullCheck() => m_Timeline.NullCheck();
}
