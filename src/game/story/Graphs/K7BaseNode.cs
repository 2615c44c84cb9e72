namespace Scripts.GameMap.EventsGraph;

/// <summary>A step of a <see cref="K7NodeGraph"/> that chooses itself where the graph goes on.</summary>
[InPort("prev")]
public abstract class K7BaseNode : Node
{
    /// <summary>Does its work and gives the next node; null ends the chain. What it throws ends the run.</summary>
    public abstract Task<Node?> Play();

    /// <summary>After each run that a player started, whether this node was played or not: undo what stays behind.</summary>
    public virtual Task OnGraphTriggerFinished() => Task.CompletedTask;

    /// <summary>For authors who search: whether it asks for such a flag, or else sets it.</summary>
    public virtual bool ContainsFlag(string key, bool isUseOrSet) => false;

    /// <summary>For authors who search: whether it names such an object of the scene.</summary>
    public virtual bool ContainsKey(string key) => false;
}

/// <summary>A step that always goes on at "next", also when it failed.</summary>
[OutPort("next")]
public abstract class K7SimpleNode : K7BaseNode
{
    public override async Task<Node?> Play()
    {
        try
        {
            await DoExecute();
        }
        catch (Exception e)
        {
            StoryLog.StepFailed(this, e);
        }
        return FirstNodeOfPort("next");
    }

    protected internal abstract Task DoExecute();
}
