namespace Scripts.GameMap.EventsGraph;

public sealed class K7NodePlayBGM : SoundNode
{
    public AudioClip? bgm;

    /// <summary>Seconds.</summary>
    public float fadeTime;

    protected override void Play(AudioManager audio)
    {
        if (bgm is not null)
            audio.PlayBGM(bgm, fadeTime, recordBGM: false);
    }
}
