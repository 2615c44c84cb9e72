namespace Engine;

/// <summary>Shows objects for a while, and lets what runs on them run by the timeline.</summary>
public class ControlTrack : TimelineTrack<ControlClip>;
