namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class PlayTimelineItem : K7NodePlayTimelineV2;
