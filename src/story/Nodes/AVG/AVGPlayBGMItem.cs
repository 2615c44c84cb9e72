namespace Scripts.GameMap.EventsGraph;

/// <summary>Another music, which fades in.</summary>
public sealed class AVGPlayBGMItem : AVGNodeBaseItem
{
    public AudioClip? BGM;

    public override Task DoExecute()
    {
        AudioManager.Instance!.PlayBGM(BGM ?? throw new InvalidOperationException("There is nothing to play"), 0.5f, recordBGM: false);
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => BGM?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => BGM is not null;
}
