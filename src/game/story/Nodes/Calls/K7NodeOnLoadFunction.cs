namespace Scripts.GameMap.EventsGraph;

/// <summary>Here a function graph begins. It has an output for each argument that the graph knows.</summary>
public class K7NodeOnLoadFunction : K7SimpleNode
{
    [OutPort]
    public FunctionPort[] outputValues = [];

    protected internal override Task DoExecute() => Task.CompletedTask;

    public override object? GetValue(Port output) =>
        output.Name.Split(' ') is ["outputValues", var number] ? outputValues[int.Parse(number, CultureInfo.InvariantCulture)].GetValue() : null;
}
