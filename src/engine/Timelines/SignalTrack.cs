namespace Engine;

/// <summary>Sends signals to the <see cref="SignalReceiver"/> of its object.</summary>
public sealed class SignalTrack : TimelineTrack<SignalClip>;
