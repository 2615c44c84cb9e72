namespace Scripts.GameMap.EventsGraph;

/// <summary>Here a graph begins when its map has been loaded.</summary>
public class K7NodeOnLoad : K7SimpleNode
{
    protected internal override Task DoExecute() => Task.CompletedTask;
}
