namespace Engine;

/// <summary>Plays a clip, and any number of short sounds over it. Time passes for them with or without a device.</summary>
public sealed class AudioSource : Component
{
    private AudioReader? reader;
    private IAudioVoice? voice;
    private bool started;
    private double startedAt;
    private float? pausedAt;

    /// <summary>Setting another one ends what plays.</summary>
    public AudioClip? Clip
    {
        get;
        set
        {
            if (field == value)
                return;
            Stop();
            field = value;
        }
    }

    /// <summary>0 to 1.</summary>
    public float Volume
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            voice?.Volume = field;
        }
    } = 1;

    public bool Loop
    {
        get;
        set
        {
            // A loop that ends goes on from where it is now, not from its first beginning.
            startedAt = Now - Position;
            field = value;
            reader?.Loops = value;
        }
    }

    /// <summary>Plays by itself whenever it becomes active.</summary>
    public bool PlaysAtOnce { get; set; }

    public bool IsPlaying => started && (Loop || Now - startedAt < Clip!.Length);

    /// <summary>Seconds from the beginning of the clip; 0 while none plays, and setting it has no effect then.</summary>
    [NotAuthored]
    public float Position
    {
        get => pausedAt ?? (IsPlaying ? (float)((Now - startedAt) % Clip!.Length) : 0);
        set
        {
            if (pausedAt is not null)
                pausedAt = value;
            else if (IsPlaying)
                Play(value);
        }
    }

    /// <summary>Plays the clip from a time in seconds on; it begins anew if it is playing.</summary>
    public void Play(float from = 0)
    {
        Stop();
        if (Clip is not { Frames: > 0 } || !IsActive)
            return;
        started = true;
        startedAt = Now - Math.Clamp(from, 0, Clip.Length);
        if (World.System<Sounds>().Output is not { } output)
            return;
        reader = Clip.Read(from);
        reader.Loops = Loop;
        voice = output.Play(reader, Volume);
    }

    /// <summary>Plays a sound besides, to its end, whatever happens to this source.</summary>
    public void PlayOnce(AudioClip clip, float from = 0) => World.System<Sounds>().Output?.Play(clip.Read(from), Volume);

    public void Pause()
    {
        if (!IsPlaying)
            return;
        var at = Position;
        Stop();
        pausedAt = at;
    }

    public void Resume()
    {
        if (pausedAt is { } from)
            Play(from);
    }

    public void Stop()
    {
        voice?.Stop();
        (voice, reader, started, pausedAt) = (null, null, false, null);
    }

    protected internal override void OnEnabled()
    {
        if (PlaysAtOnce)
            Play();
    }

    protected internal override void OnDisabled() => Stop();

    private double Now => World.Time.UnscaledNow;
}
