namespace Scripts.GameMap.EventsGraph;

/// <summary>A sound in place of the music: it begins at once.</summary>
public sealed class AVGPlaySEItem : AVGNodeBaseItem
{
    public AudioClip? SE;

    public override Task DoExecute()
    {
        AudioManager.Instance!.PlayBGM(SE ?? throw new InvalidOperationException("There is nothing to play"), 0, recordBGM: false);
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => SE?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => SE is not null;
}
