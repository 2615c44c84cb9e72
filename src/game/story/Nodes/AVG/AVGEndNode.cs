namespace Scripts.GameMap.EventsGraph;

/// <summary>The story in pictures is over: the map is seen again.</summary>
public sealed class AVGEndNode : K7SimpleNode
{
    protected internal override Task DoExecute()
    {
        AVGNovel.Close();
        return Task.CompletedTask;
    }
}
