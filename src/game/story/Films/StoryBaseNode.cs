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
