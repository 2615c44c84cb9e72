/*
 * Supplies the timeline step with the director that comes from its port.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodePlayTimeline : TimelineStep
{
    [InPort] public Director? m_Timeline;

    private protected override Director? Director => GetInputValue(nameof(m_Timeline), m_Timeline);
}
