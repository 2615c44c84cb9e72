namespace ZiruZudidu;

/// <summary>A step that does one piece of work, which could as well stand among others in a <see cref="StoryNodes.StoryParallelNode"/>.</summary>
public abstract class StoryWorkNode : StorySimpleNode
{
    private protected abstract IStoryNodeInner Work { get; }

    public override bool ValidCheck() => Work.ValidCheck();
    public override bool ContainsValue(SearchType type, string key) => Work.ContainsValue(type, key);
    protected internal override Task DoExecute(CancellationTokenSource cancelToken) => Work.DoExecute(cancelToken);
}
