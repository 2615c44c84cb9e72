namespace Scripts.GameMap.EventsGraph;

/// <summary>Kept with old stories; it says nothing about what to show.</summary>
public sealed class AVGEmotionItem : AVGNodeBaseItem
{
    public override Task DoExecute() => Task.CompletedTask;
    public override bool ContainsKey(string key) => false;
    public override bool NullCheck() => true;
}
