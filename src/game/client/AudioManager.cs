namespace QinglanValley;

/// <summary>
/// The one place for music, effects and voices: a source for each, as loud as the player's preferences say. There are the
/// total volume and one for each source, in percent; the lower of the two counts.
/// </summary>
public sealed class AudioManager : Patterns.SingletonMB<AudioManager>
{
    private const string Folder = "Assets/BuildSource/Audios/";

    public AudioSource m_BGMSource = null!;
    public AudioSource m_EffectSource = null!;
    public AudioSource m_VoiceSource = null!;

    private AudioClip? lastBGM;
    private bool isFadedOut;

    protected override void OnStart() => SetTotalVolume(50);

    /// <param name="percent">A further factor, besides the two preferences.</param>
    public void SetBGMVolume(int percent, float fadeTime) => SetVolume(m_BGMSource, "MusicVolume", percent, fadeTime);

    /// <inheritdoc cref="SetBGMVolume"/>
    public void SetSEVolume(int percent, float fadeTime) => SetVolume(m_EffectSource, "EffectVolume", percent, fadeTime);

    /// <inheritdoc cref="SetBGMVolume"/>
    public void SetVoiceVolume(int percent, float fadeTime) => SetVolume(m_VoiceSource, "VoiceVolume", percent, fadeTime);

    /// <inheritdoc cref="SetBGMVolume"/>
    public void SetTotalVolume(int percent)
    {
        SetBGMVolume(percent, 0);
        SetSEVolume(percent, 0);
        SetVoiceVolume(percent, 0);
    }

    public float GetBGMSettingVolume() => Setting("MusicVolume");

    /// <summary>Fades in another music; the one that plays already goes on.</summary>
    /// <param name="recordBGM"><see cref="RePlayLastBGM"/> returns to it.</param>
    public void PlayBGM(AudioClip clip, float fadeTime, bool recordBGM)
    {
        if (m_BGMSource.Clip == clip && !isFadedOut)
            return;
        if (m_BGMSource.Clip != clip)
        {
            (m_BGMSource.Clip, m_BGMSource.Loop, m_BGMSource.Volume) = (clip, true, 0);
            m_BGMSource.Play();
        }
        isFadedOut = false;
        _ = m_BGMSource.VolumeTo(GetBGMSettingVolume(), fadeTime).Unscaled();
        if (recordBGM)
            lastBGM = clip;
    }

    public void PlayBGM(string file, float fadeTime = 0.5f)
    {
        if (Load(file) is { } clip)
            PlayBGM(clip, fadeTime, recordBGM: false);
    }

    public void RePlayLastBGM()
    {
        if (lastBGM is not null)
            PlayBGM(lastBGM, 0.5f, recordBGM: false);
    }

    /// <summary>Fades the music out; it plays on, unheard, until it is asked for again.</summary>
    public void StopBGM(float time)
    {
        isFadedOut = true;
        _ = m_BGMSource.VolumeTo(0, time).Unscaled();
    }

    /// <summary>Cuts the effect before it.</summary>
    public void PlayEffect(AudioClip clip) => Play(m_EffectSource, clip);

    /// <param name="file">Below the audio folder: "ui/levelup.ogg".</param>
    public void PlayEffect(string file)
    {
        if (Load(file) is { } clip)
            PlayEffect(clip);
    }

    /// <summary>An effect that cuts no other: presses, windows.</summary>
    public void PlayBeside(string file)
    {
        if (Load(file) is { } clip)
            m_EffectSource.PlayOnce(clip);
    }

    public void PlayVoice(AudioClip clip) => Play(m_VoiceSource, clip);

    private AudioClip? Load(string file) => World.Current.Assets.Get<AudioClip>(Folder + file);

    private static void Play(AudioSource source, AudioClip clip)
    {
        source.Clip = clip;
        source.Play();
    }

    private void SetVolume(AudioSource source, string key, int percent, float fadeTime)
    {
        var volume = percent * 0.01f * Setting(key);
        if (fadeTime == 0)
            source.Volume = volume;
        else
            _ = source.VolumeTo(volume, fadeTime).Unscaled();
    }

    private float Setting(string key) => World.Preferences.VolumeOf(key);
}

/// <summary>How loud the player wants things to be.</summary>
public static class SoundSettings
{
    /// <summary>The volume for "MusicVolume", "EffectVolume" or "VoiceVolume", 0 to 1. The lower of it and the total volume counts.</summary>
    public static float VolumeOf(this Preferences preferences, string key) =>
        Math.Min(preferences.GetInt("TotalVolume", 50), preferences.GetInt(key, 50)) * 0.01f;
}

/// <summary>Lets everything on the canvases be heard when it is pressed.</summary>
public sealed class PressSounds : Component
{
    protected override void OnEnabled() => World.System<InputRouter>().Pressed += Play;
    protected override void OnDisabled() => World.System<InputRouter>().Pressed -= Play;

    private static void Play(Control control)
    {
        var sound = control.Get<PressSound>() is { } own ? own.File : control is Toggle ? "ui/selection.ogg" : control is Button ? "ui/press.ogg" : "";
        if (sound.Length > 0)
            AudioManager.Instance?.PlayBeside(sound);
    }
}

/// <summary>Gives a button a sound of its own.</summary>
public sealed class PressSound : Component
{
    /// <summary>Below the audio folder, "ui/selection_important.ogg"; empty for silence.</summary>
    [Authored(Main = true)]
    public string File { get; set; } = "";
}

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
