namespace Scripts.GameMap.EventsGraph;

/// <summary>Here a graph begins when the player starts its event.</summary>
public class K7NodeOnTrigger : K7SimpleNode
{
    protected internal override Task DoExecute() => Task.CompletedTask;
}
