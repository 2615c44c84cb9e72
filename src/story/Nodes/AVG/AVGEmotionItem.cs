namespace Scripts.GameMap.EventsGraph;

/// <summary>Kept with old stories; it says nothing about what to show.</summary>
public sealed class AVGEmotionItem : BaseItem
{
    protected internal override Task DoExecute() => Task.CompletedTask;
}
