namespace Scripts.GameMap.EventsGraph;

/// <summary>One piece of a story in pictures.</summary>
public abstract class AVGNodeBaseItem : BaseItem;
