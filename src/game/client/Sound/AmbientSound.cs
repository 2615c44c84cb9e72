namespace QinglanValley;

/// <summary>Wind, water and the like: loops in its place as long as the scene lasts, as loud as effects are.</summary>
public sealed class AmbientSound : Component
{
    [Authored(Main = true)]
    public AudioClip Clip { get; set; } = null!;

    /// <summary>Against other effects.</summary>
    public float Loudness { get; set; } = 1;

    private AudioSource source = null!;

    protected override void OnWake()
    {
        source = Owner.GetOrAdd<AudioSource>();
        (source.Clip, source.Loop, source.Volume) = (Clip, true, 0);
        source.Play();
    }

    protected override void OnUpdate() => source.Volume = Loudness * (AudioManager.Instance?.m_EffectSource.Volume ?? 0);
}
