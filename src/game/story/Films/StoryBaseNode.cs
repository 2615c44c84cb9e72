namespace ZiruZudidu;

/// <summary>A step of a film that chooses itself where the film goes on.</summary>
[InPort("m_Prev")]
public abstract class StoryBaseNode : Node
{
    /// <summary>Does its work and gives the next node; null ends the path. What it throws ends the film.</summary>
    public abstract Task<Node?> Execute(CancellationTokenSource cancelToken);

    public virtual Task OnGraphTriggerFinished(CancellationTokenSource cancelToken) => Task.CompletedTask;

    // For authors who try a single step, or a film from here on.

    public void TestExecuteNode() => Execute(new()).Forget();
    public void TestExecuteGrpahFromNode() => ((StoryGraph)Graph).DoExecuteGraph(new(), this).Forget();

    /// <summary>For authors: whether it is set up completely. Few kinds can tell.</summary>
    public virtual bool ValidCheck() => throw new NotImplementedException();

    /// <summary>For authors who search. Few kinds can tell.</summary>
    public virtual bool ContainsValue(SearchType type, string key) => throw new NotImplementedException();

    /// <summary>What authors search for in nodes.</summary>
    public enum SearchType
    {
        BindingKey = 0,
        Dialog = 1,
        Flag = 2,
    }
}

/// <summary>A step that always goes on at "m_Next", also when it failed.</summary>
[OutPort("m_Next")]
public abstract class StorySimpleNode : StoryBaseNode
{
    public override async Task<Node?> Execute(CancellationTokenSource cancelToken)
    {
        try
        {
            await DoExecute(cancelToken);
        }
        catch (Exception e)
        {
            StoryLog.StepFailed(this, e);
        }
        return FirstNodeOfPort("m_Next");
    }

    protected internal abstract Task DoExecute(CancellationTokenSource cancelToken);
}

/// <summary>A step that does one piece of work, which could as well stand among others in a <see cref="StoryNodes.StoryParallelNode"/>.</summary>
public abstract class StoryWorkNode : StorySimpleNode
{
    private protected abstract IStoryNodeInner Work { get; }

    public override bool ValidCheck() => Work.ValidCheck();
    public override bool ContainsValue(SearchType type, string key) => Work.ContainsValue(type, key);
    protected internal override Task DoExecute(CancellationTokenSource cancelToken) => Work.DoExecute(cancelToken);
}

/// <summary>A piece of work of a film. A node has one, or several that run in order or side by side.</summary>
public interface IStoryNodeInner
{
    /// <inheritdoc cref="StoryBaseNode.ValidCheck"/>
    bool ValidCheck() => throw new NotImplementedException();

    /// <inheritdoc cref="StoryBaseNode.ContainsValue"/>
    bool ContainsValue(StoryBaseNode.SearchType type, string key) => throw new NotImplementedException();

    Task DoExecute(CancellationTokenSource cancelToken);
}
