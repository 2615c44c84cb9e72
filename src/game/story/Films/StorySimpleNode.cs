namespace ZiruZudidu;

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
