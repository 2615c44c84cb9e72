/*
 * Passes the clip and fade time of a derived class to AudioManager.PlayBGM, then completes without
 * waiting for the sound to end. A missing clip throws on execution, which NullCheck lets authors
 * see beforehand.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Another sound in place of the music, again and again.</summary>
public abstract class AVGSoundItem : BaseItem
{
    private protected abstract AudioClip? Sound { get; }
    private protected abstract float FadeSeconds { get; }

    public override bool ContainsKey(string key) => Sound?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => Sound is not null;

    protected internal override Task DoExecute()
    {
        AudioManager.Instance!.PlayBGM(Sound ?? throw new InvalidOperationException("There is nothing to play"), FadeSeconds, recordBGM: false);
        return Task.CompletedTask;
    }
}
