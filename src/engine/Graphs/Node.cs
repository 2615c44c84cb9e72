namespace Engine;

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
