namespace Engine;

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
