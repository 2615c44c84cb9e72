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
            EngineConsole.Error("节点运行出错：" + e);
            EngineConsole.Error(e.StackTrace ?? "");
        }
        return FirstNodeOfPort("next");
    }

    protected internal abstract Task DoExecute();
}
