namespace Scripts.GameMap.EventsGraph;

/// <summary>Something strikes the one who speaks: it pops up over him.</summary>
public sealed class AVGEmotionItem : BaseItem
{
    protected internal override Task DoExecute()
    {
        AVGNovel.ShowEmotion();
        return Task.CompletedTask;
    }
}
