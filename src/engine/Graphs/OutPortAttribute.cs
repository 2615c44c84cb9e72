namespace Engine;

/// <summary>Outputs of a node. A list has one for each of its entries: "options 0", "options 1".</summary>
public sealed class OutPortAttribute(params string[] names) : PortAttribute(names);
