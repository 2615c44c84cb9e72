namespace Engine;

/// <summary>Inputs of a node. A connection that names none leads to the first of the class.</summary>
public sealed class InPortAttribute(params string[] names) : PortAttribute(names);
