namespace Engine;

/// <summary>Plays sounds on the <see cref="AudioSource"/> of its object.</summary>
public sealed class AudioTrack : TimelineTrack<AudioTrackClip>;
