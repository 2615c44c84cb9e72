namespace Corvane.Timeline;

/// <summary>Effects that belong to a motion.</summary>
public sealed class MotionControlTrack : TimelineTrack<MotionControlPlayableAsset>;
