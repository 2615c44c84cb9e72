namespace Scripts.GameMap.EventsGraph;

public sealed class K7NodeStopBGM : SoundNode
{
    /// <summary>Seconds.</summary>
    public float fadeTime;

    protected override void Play(AudioManager audio) => audio.StopBGM(fadeTime);
}
