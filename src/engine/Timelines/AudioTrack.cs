namespace Engine;

/// <summary>Plays sounds on the <see cref="AudioSource"/> of its object.</summary>
public sealed class AudioTrack : TimelineTrack<AudioTrackClip>;

public sealed class AudioTrackClip : TimelineClip
{
    public AudioClip Clip { get; set; } = null!;

    /// <summary>Left out, it is as long as the sound.</summary>
    public override double Duration
    {
        get => field > 0 || Clip is null ? field : Clip.Length;
        set;
    }

    protected internal override ClipBehaviour CreateBehaviour(Director director, SceneObject target) => new Player();

    private sealed class Player : ClipBehaviour
    {
        private AudioSource? source;

        protected internal override void OnPlay()
        {
            source = Target.GetOrAdd<AudioSource>();
            source.Clip = ((AudioTrackClip)Clip).Clip;
            source.Play((float)(Director.Position - Clip.Start));
        }

        protected internal override void OnPause()
        {
            // The next clip of the track may have taken it over.
            if (source.Alive() is { } playing && playing.Clip == ((AudioTrackClip)Clip).Clip)
                playing.Stop();
        }
    }
}
