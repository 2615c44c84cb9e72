namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class SetActiveItem : K7NodeSetActiveV2;
