namespace Scripts.GameMap.EventsGraph;

public sealed class K7NodePlayEffect : SoundNode
{
    public AudioClip? effect;

    protected override void Play(AudioManager audio)
    {
        if (effect is not null)
            audio.PlayEffect(effect);
    }
}
