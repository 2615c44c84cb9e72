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

/// <summary>A step or value of a <see cref="NodeGraph"/>. Its ports are declared by <see cref="InPortAttribute"/> and <see cref="OutPortAttribute"/>.</summary>
public abstract class Node
{
    private readonly List<Port> ports = [];

    [NotAuthored]
    public NodeGraph Graph { get; internal set; } = null!;

    public IReadOnlyList<Port> Ports => ports;

    /// <summary>The port of that name, if something is connected to it.</summary>
    public Port? Input(string name) => ports.Find(port => port.IsInput && port.Name == name);

    public Port? Output(string name) => ports.Find(port => !port.IsInput && port.Name == name);

    /// <summary>The node at the other end of an output's first connection.</summary>
    public Node? FirstNodeOfPort(string output) => Output(output)?.Connections[0].Node;

    /// <summary>
    /// What the node connected to an input gives, nothing if that is no <typeparamref name="T"/>; without a connection the
    /// <paramref name="fallback"/>, mostly the member of the same name.
    /// </summary>
    public T? GetInputValue<T>(string input, T? fallback = default) =>
        Input(input) is not { } port ? fallback
        : port.Connections[0] is var source && source.Node.GetValue(source) is T value ? value
        : default;

    /// <summary>Answers what is connected to one of this node's outputs.</summary>
    public virtual object? GetValue(Port output) => null;

    internal Port AddPort(string name, bool isInput)
    {
        if ((isInput ? Input(name) : Output(name)) is { } known)
            return known;
        var port = new Port(this, name, isInput);
        ports.Add(port);
        return port;
    }
}

/// <summary>Where a node is connected to others. Ports without a connection don't exist.</summary>
public sealed class Port
{
    internal readonly List<Port> Ends = [];

    internal Port(Node node, string name, bool isInput) => (Node, Name, IsInput) = (node, name, isInput);

    public Node Node { get; }

    /// <summary>The member's name, or for one entry of a list that name with its number: "options 0".</summary>
    public string Name { get; }

    public bool IsInput { get; }

    /// <summary>The ports at the other ends, in the order in which they were connected.</summary>
    public IReadOnlyList<Port> Connections => Ends;
}

/// <summary>Declares ports of a node class: on the class by their names, on a member one of that member's name.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field | AttributeTargets.Property, AllowMultiple = true)]
public abstract class PortAttribute(params string[] names) : Attribute
{
    public IReadOnlyList<string> Names { get; } = names;
}

/// <summary>Inputs of a node. A connection that names none leads to the first of the class.</summary>
public sealed class InPortAttribute(params string[] names) : PortAttribute(names);

/// <summary>Outputs of a node. A list has one for each of its entries: "options 0", "options 1".</summary>
public sealed class OutPortAttribute(params string[] names) : PortAttribute(names);
