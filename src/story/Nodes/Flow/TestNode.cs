namespace Scripts.GameMap.EventsGraph;

/// <summary>Does nothing: a step for trying out how graphs keep their data.</summary>
public sealed class TestNode : K7SimpleNode
{
    public TestNodeContent Content = new();

    protected internal override Task DoExecute() => Task.CompletedTask;
}
