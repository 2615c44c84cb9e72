namespace Engine;

/// <summary>Nodes and their connections, written by authors. What running one means is up to the derived class.</summary>
public abstract class NodeGraph : Asset
{
    [Authored] private List<Node?> nodes = [];
    [Authored] private Wire[] wires = [];
    private bool isConnected;

    /// <summary>In the order in which they are written; one whose class is missing is null.</summary>
    public IReadOnlyList<Node?> Nodes
    {
        get
        {
            if (!isConnected)
                Connect();
            return nodes;
        }
    }

    private void Connect()
    {
        isConnected = true;
        foreach (var node in nodes)
            node?.Graph = this;
        foreach (var wire in wires)
        {
            if (nodes[wire.From] is not { } from || nodes[wire.To] is not { } to)
                continue;
            var (output, input) = (from.AddPort(wire.Output, isInput: false), to.AddPort(wire.Input, isInput: true));
            output.Ends.Add(input);
            input.Ends.Add(output);
        }
    }

    /// <summary>One connection; nodes by their place in the list.</summary>
    internal struct Wire
    {
        public int From;
        public string Output;
        public int To;
        public string Input;
    }
}
