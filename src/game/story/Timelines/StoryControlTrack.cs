namespace Scripts.GameMap.TimelineExtend;

/// <summary>What is said during a timeline of a map.</summary>
public sealed class StoryControlTrack : TimelineTrack<K7StoryControlAsset>;
