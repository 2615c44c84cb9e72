namespace Engine;

/// <summary>How a <see cref="HybridMixer"/> returns to a controller.</summary>
public sealed class MixerController
{
    public AnimationController? Controller { get; set; }

    /// <summary>Seconds of a whole fade.</summary>
    public float FadeDuration { get; set; } = 0.25f;

    /// <summary>Goes on in the state in which it was left, instead of the first.</summary>
    public bool KeepStateOnStop { get; set; }
}
