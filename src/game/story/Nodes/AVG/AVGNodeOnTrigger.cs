namespace Scripts.GameMap.EventsGraph;

/// <summary>Here a story in pictures begins.</summary>
public sealed class AVGNodeOnTrigger : K7NodeOnTrigger;
