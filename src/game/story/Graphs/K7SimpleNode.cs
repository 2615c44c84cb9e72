namespace Scripts.GameMap.EventsGraph;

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
